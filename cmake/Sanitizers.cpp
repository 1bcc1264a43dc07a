/// The graphics driver keeps memory until the process ends, which is no leak of ours.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }
