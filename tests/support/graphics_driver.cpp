// Keeps the graphics driver loaded however often a test opens and closes a screen. Else the leak checker
// takes for lost what the driver keeps between two screens.
extern "C" int dlclose(void*) noexcept {
    return 0;
}

// The sanitizer misreads some memory that the driver keeps for each thread, and then fails when all tests
// have passed. The sizes: a game frees hundreds of megabytes, and fresh memory is dear. The last 16 are still
// watched, and so are all calls on the stack. Ten callers tell who asked for something.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:quarantine_size_mb=16:max_uar_stack_size_log=16:malloc_context_size=10:"
           "allocator_release_to_os_interval_ms=-1";
}

// What the driver itself never frees is not ours to mend.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\n";
}
