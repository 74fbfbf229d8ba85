# The signs that a player meets before his first step, one small file for each font: whole, the fonts come in a hundred
# slices, of which a few words need twenty. Needs Python with fonttools and brotli: python3 src/engine/page/fonts/make.py
import re
from glob import glob
from io import BytesIO
from pathlib import Path

from fontTools.merge import Merger
from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont

root = Path(__file__).parents[4]
here = Path(__file__).parent

# where the words stand that are shown on the way into the world and on its first map
ROAD = ['index.html', 'public/editions.json', 'src/platform/**/*.ts', 'src/platform/**/*.html', 'src/hud/**/*.html', 'src/hud/**/*.ts']
TOWN = ['content/tables/NpcCfg*.ts', 'content/tables/SysOpenCfg.ts', 'content/story/first.ts', 'src/core/**/*.ts', 'src/app/*.ts', 'src/ui/notices/*.ts', 'content/tables/UserName*.ts', 'content/tables/MapCfg.ts', 'server/http/services.ts', 'server/bots.ts', 'server/social/guild/people.ts', 'src/tasks/track/*.html']
DRAWN = ['src/engine/page/*.ts', 'src/engine/canvas/*.ts']
TITLES = DRAWN + ['src/platform/login/*.html', 'src/platform/login/vista.ts', 'src/hud/screen/**/*.html', 'src/hud/screen/**/*.ts', 'content/tables/MapCfg.ts', 'src/ui/notices/*.html', 'src/platform/service/*.html', 'server/http/services.ts', 'content/titles.ts']
FONTS = {
    'body': ('LXGW WenKai Screen', 'node_modules/lxgw-wenkai-screen-webfont/lxgwwenkaigbscreen.css', DRAWN + ROAD + TOWN),
    'brush': ('Ma Shan Zheng', 'node_modules/@fontsource/ma-shan-zheng/index.css', TITLES),
}


def signs(patterns):
    text = ''.join(Path(file).read_text() for pattern in patterns for file in glob(str(root / pattern), recursive=True) if '.test.' not in file)
    text = re.sub(r'//.*', '', text)
    return {ord(sign) for sign in re.findall(r'[\u00b7\u2013-\u203a\u3000-\u9fff\uff00-\uffef]', text)} | set(range(0x20, 0x7F))


def slices(css):
    for rule in re.findall(r'@font-face \{(.*?)\}', css.read_text(), re.S):
        yield css.parent / re.search(r"url\('?([^')]+woff2)", rule)[1]


# the brush writes it like 科; scripts/fonts.ts keeps it out of the slices, too
UNCLEAR = {'brush': {ord('料')}}

styles = []
for name, (family, css, patterns) in FONTS.items():
    wanted = signs(patterns) - UNCLEAR.get(name, set())
    parts, there = [], set()
    for file in slices(root / css):
        font = TTFont(file)
        some = (wanted - there) & set(font.getBestCmap())
        if not some:
            continue
        there |= some
        subsetter = Subsetter(Options(layout_features=[], hinting=False, notdef_outline=True))
        subsetter.populate(unicodes=some)
        subsetter.subset(font)
        font.flavor = None
        for table in ('GSUB', 'GPOS', 'GDEF', 'vhea', 'vmtx', 'VORG', 'BASE', 'meta', 'DSIG', 'gasp'):
            if table in font:
                del font[table]
        part = BytesIO()
        font.save(part)
        part.seek(0)
        parts.append(part)
    whole = Merger().merge(parts)
    whole.flavor = 'woff2'
    whole.save(here / f'{name}.woff2')
    ranges = ', '.join(f'U+{sign:x}' for sign in sorted(there))
    styles.append(
        f"@font-face {{\n  font-family: '{family}';\n  font-display: swap;\n  src: url('./{name}.woff2') format('woff2');\n  unicode-range: {ranges};\n}}\n"
    )
    print(name, len(there), 'signs,', (here / f'{name}.woff2').stat().st_size // 1000, 'kB')
# digits and letters beside brush signs: the brush writes a 4 like a 9
styles.append(
    "@font-face {\n  font-family: 'Plain Latin';\n  font-display: swap;\n  src: url('./body.woff2') format('woff2');\n  unicode-range: U+21-7e;\n}\n"
)
(here / 'first.css').write_text('/* Made by make.py. */\n' + ''.join(styles))
