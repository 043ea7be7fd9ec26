// The build makes the precompiled header from this.
#include "prefix.h"
