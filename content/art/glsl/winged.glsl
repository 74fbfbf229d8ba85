// Wings of bone and torn skin on a monster's own back.

#include wing
#include bones
