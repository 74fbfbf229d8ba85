import { rows } from '../rows'

export default rows('AutoDecomposeCfg', { key: ['autoType'] }, [{ autoType: 6, autoTypeName: '套装' }])
