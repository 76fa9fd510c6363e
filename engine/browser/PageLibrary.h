// PageLibrary: the functions of WPE WebKit that pages need. The library comes into the program with the first page, so
// that a start without pages costs nothing, and a device without it lacks only the pages. That is why its functions are
// declared here, as its headers of version 1.1 do it, and not linked. Only for this folder.
#pragma once

#include <cstddef>
#include <cstdint>

namespace engine {

struct PageLibrary {
    // None when the device has no such library.
    static const PageLibrary* Get();

    struct ExportClient { // wpe_view_backend_exportable_fdo_client
        void (*buffer)(void*, void*);
        void (*graphicsBuffer)(void*, void*);
        void (*sharedMemory)(void* data, void* picture);
        void (*reserved[2])();
    };
    enum class Touch : int { None, Down, Move, Up };
    struct TouchPoint { // wpe_input_touch_event_raw
        Touch type;
        std::uint32_t time;
        int id;
        std::int32_t x, y;
    };
    struct TouchEvent { // wpe_input_touch_event
        const TouchPoint* points;
        std::uint64_t count;
        Touch type;
        std::int32_t id;
        std::uint32_t time, modifiers;
    };
    static constexpr int LoadFinished = 3;     // of the signal load-changed
    static constexpr int NavigationAction = 0; // of the signal decide-policy

    // Where its pictures come from.
    bool (*wpe_loader_init)(const char* library);
    bool (*wpe_fdo_initialize_shm)();
    void* (*wpe_view_backend_exportable_fdo_create)(const ExportClient*, void* data,
                                                    std::uint32_t width, std::uint32_t height);
    void (*wpe_view_backend_exportable_fdo_destroy)(void* source);
    void* (*wpe_view_backend_exportable_fdo_get_view_backend)(void* source);
    void (*wpe_view_backend_exportable_fdo_dispatch_frame_complete)(void* source);
    void (*wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer)(void* source,
                                                                                 void* picture);
    void* (*wpe_fdo_shm_exported_buffer_get_shm_buffer)(void* picture);
    void (*wpe_view_backend_dispatch_set_size)(void* backend, std::uint32_t, std::uint32_t);
    void (*wpe_view_backend_dispatch_set_device_scale_factor)(void* backend, float scale);
    void (*wpe_view_backend_dispatch_touch_event)(void* backend, TouchEvent*);
    std::int32_t (*wl_shm_buffer_get_width)(void* buffer);
    std::int32_t (*wl_shm_buffer_get_height)(void* buffer);
    std::int32_t (*wl_shm_buffer_get_stride)(void* buffer);
    void* (*wl_shm_buffer_get_data)(void* buffer);
    void (*wl_shm_buffer_begin_access)(void* buffer);
    void (*wl_shm_buffer_end_access)(void* buffer);

    // The page.
    void* (*webkit_web_context_new_ephemeral)();
    void (*webkit_web_context_set_sandbox_enabled)(void* context, int enabled);
    struct Languages { // a list of one
        const char* first;
        Languages *next = nullptr, *previous = nullptr;
    };
    void (*webkit_web_context_set_preferred_languages)(void* context, const Languages* languages);
    void* (*webkit_web_view_backend_new)(void* backend, void (*destroy)(void*), void* data);
    std::size_t (*webkit_web_view_get_type)();
    void (*webkit_web_view_load_uri)(void* view, const char* address);
    void (*webkit_web_view_stop_loading)(void* view);
    void (*webkit_web_view_terminate_web_process)(void* view);
    const char* (*webkit_web_view_get_uri)(void* view);
    void* (*webkit_web_view_get_main_resource)(void* view);
    void* (*webkit_web_resource_get_response)(void* resource);
    unsigned (*webkit_uri_response_get_status_code)(void* response);
    void* (*webkit_navigation_policy_decision_get_navigation_action)(void* decision);
    void* (*webkit_navigation_action_get_request)(void* action);
    const char* (*webkit_uri_request_get_uri)(void* request);
    void (*webkit_policy_decision_ignore)(void* decision);
    void (*webkit_download_cancel)(void* download);
    void (*webkit_web_view_run_javascript)(void* view, const char* script, void* cancellable,
                                           void (*done)(void*, void*, void*), void* data);
    void* (*webkit_web_view_run_javascript_finish)(void* view, void* result, void** error);
    void* (*webkit_javascript_result_get_js_value)(void* result);
    void (*webkit_javascript_result_unref)(void* result);
    char* (*jsc_value_to_string)(void* value);

    // What both are made with.
    void* (*g_object_new)(std::size_t type, const char* property, ...);
    void (*g_object_unref)(void* object);
    unsigned long (*g_signal_connect_data)(void* object, const char* signal, void (*handler)(),
                                           void* data, void (*destroy)(void*, void*), int flags);
    int (*g_main_context_iteration)(void* context, int mayBlock);
    void (*g_free)(void* memory);
    void (*g_clear_error)(void** error);
};

} // namespace engine
