// Wings of bone and torn skin that are part of a monster's body.

#include wing
#include bones
