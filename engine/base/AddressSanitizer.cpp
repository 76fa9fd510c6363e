// Settings of the address sanitizer, in the builds that have it.
#if __has_feature(address_sanitizer)

// Memory that is given back to the system, or kept from use for long, comes anew page by page: a fifth of all work of the
// tests went there.
extern "C" const char* __asan_default_options() {
    return "allocator_release_to_os_interval_ms=-1:quarantine_size_mb=32";
}

#endif
