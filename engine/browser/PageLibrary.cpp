/*
 * Opens WPE WebKit and its picture backend at run time and fills a table with the addresses of
 * their functions. Get does this once, through Load, which gives up at the first thing that is
 * missing: a library, a function, a working sandbox or the start of the pictures. The table is
 * handed out whole or not at all, so callers need to check just the pointer from Get.
 */
#include "engine/browser/PageLibrary.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <dlfcn.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <optional>

#if __has_feature(address_sanitizer)
// What these libraries keep up to the end of the program is their own affair. The window brings the second one.
extern "C" const char* __lsan_default_suppressions() { return "leak:libWPEWebKit\nleak:libdbus"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
#endif

namespace engine {

constexpr const char* PictureLibrary = "libWPEBackend-fdo-1.0.so.1";

// Where the system allows no sandbox, the library would wait for it for ever.
static bool HasSandbox() {
    // Runs /bin/true in a sandbox and waits for its end. A status of 0 means that it exited
    // normally with code 0; a bwrap that is absent or refused fails one of the three conditions
    // below.
    const char* trial[] = {"/usr/bin/bwrap",
                           "--ro-bind",
                           "/",
                           "/",
                           "--proc",
                           "/proc",
                           "--dev",
                           "/dev",
                           "--unshare-pid",
                           "--unshare-uts",
                           "--unshare-ipc",
                           "--unshare-net",
                           "/bin/true",
                           nullptr};
    pid_t child = 0;
    int status = 1;
    return ::posix_spawn(&child, trial[0], nullptr, nullptr, const_cast<char**>(trial), environ) ==
               0 &&
           ::waitpid(child, &status, 0) == child && status == 0;
}

static std::optional<PageLibrary> Load() {
    PageLibrary library;
    // Neither library is closed again, since the table points into them. RTLD_NOW makes one with
    // unresolved functions fail here and not at a later call.
    void* pages = dlopen("libWPEWebKit-1.1.so.0", RTLD_NOW | RTLD_LOCAL);
    void* pictures = pages ? dlopen(PictureLibrary, RTLD_NOW | RTLD_LOCAL) : nullptr;
    // The text of dlerror lasts until the next dl call; find makes none once missing is set, so it
    // is still whole for the log.
    const char* missing = pictures ? nullptr : dlerror();
    auto find = [&](auto& function, const char* name) {
        if (missing)
            return;
        void* found = dlsym(pages, name); // also looks in what it is linked with itself
        if (!found)
            found = dlsym(pictures, name);
        if (!found)
            missing = name;
        function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(found);
    };
// One name serves as field and as symbol, so a field must be spelled exactly as the library's
// function. A function field without its line here would stay uninitialized.
#define FIND(name) find(library.name, #name)
    FIND(wpe_loader_init);
    FIND(wpe_fdo_initialize_shm);
    FIND(wpe_view_backend_exportable_fdo_create);
    FIND(wpe_view_backend_exportable_fdo_destroy);
    FIND(wpe_view_backend_exportable_fdo_get_view_backend);
    FIND(wpe_view_backend_exportable_fdo_dispatch_frame_complete);
    FIND(wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer);
    FIND(wpe_fdo_shm_exported_buffer_get_shm_buffer);
    FIND(wpe_view_backend_dispatch_set_size);
    FIND(wpe_view_backend_dispatch_set_device_scale_factor);
    FIND(wpe_view_backend_dispatch_touch_event);
    FIND(wl_shm_buffer_get_width);
    FIND(wl_shm_buffer_get_height);
    FIND(wl_shm_buffer_get_stride);
    FIND(wl_shm_buffer_get_data);
    FIND(wl_shm_buffer_begin_access);
    FIND(wl_shm_buffer_end_access);
    FIND(webkit_web_context_new_ephemeral);
    FIND(webkit_web_context_set_sandbox_enabled);
    FIND(webkit_web_context_set_preferred_languages);
    FIND(webkit_web_view_backend_new);
    FIND(webkit_web_view_get_type);
    FIND(webkit_web_view_load_uri);
    FIND(webkit_web_view_stop_loading);
    FIND(webkit_web_view_terminate_web_process);
    FIND(webkit_web_view_get_uri);
    FIND(webkit_web_view_get_main_resource);
    FIND(webkit_web_resource_get_response);
    FIND(webkit_uri_response_get_status_code);
    FIND(webkit_navigation_policy_decision_get_navigation_action);
    FIND(webkit_navigation_action_get_request);
    FIND(webkit_uri_request_get_uri);
    FIND(webkit_policy_decision_ignore);
    FIND(webkit_download_cancel);
    FIND(webkit_web_view_run_javascript);
    FIND(webkit_web_view_run_javascript_finish);
    FIND(webkit_javascript_result_get_js_value);
    FIND(webkit_javascript_result_unref);
    FIND(jsc_value_to_string);
    FIND(g_object_new);
    FIND(g_object_unref);
    FIND(g_signal_connect_data);
    FIND(g_main_context_iteration);
    FIND(g_free);
    FIND(g_clear_error);
#undef FIND
    if (!missing && !HasSandbox())
        missing = "their sandbox doesn't start";
    // Comes last, once the pointers are known to be set; shared memory isn't set up when the
    // loader refuses the picture library.
    if (!missing && !(library.wpe_loader_init(PictureLibrary) && library.wpe_fdo_initialize_shm()))
        missing = "its pictures";
    if (!missing)
        return library;
    Log::Warning(Format("there are no web pages on this device: {0}", missing));
    return {};
}

const PageLibrary* PageLibrary::Get() {
    // A failed Load is remembered too, so its warning comes once and later calls are cheap. The
    // pointer stays good until the program's statics go.
    static const std::optional<PageLibrary> library = Load();
    return library ? &*library : nullptr;
}

} // namespace engine
