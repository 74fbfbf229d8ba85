// Wings of feathers on somebody's own back.

#include wing
#include feathers
