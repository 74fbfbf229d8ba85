// Feathered wings that are part of a figure's body.

#include wing
#include feathers
