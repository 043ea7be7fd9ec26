// Keeps the graphics driver loaded however often a test opens and closes a screen. Else the leak checker
// takes for lost what the driver keeps between two screens.
#include <dlfcn.h>

static void* const driver = dlopen("libEGL.so.1", RTLD_LAZY | RTLD_NODELETE);
