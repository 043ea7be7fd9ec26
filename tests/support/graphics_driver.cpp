// Keeps the graphics driver loaded however often a test opens and closes a screen. Else the leak checker
// takes for lost what the driver keeps between two screens.
extern "C" int dlclose(void*) noexcept {
    return 0;
}
