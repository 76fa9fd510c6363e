/*
 * Sends a refused result to the listeners of WebManager::Says, with a general text if the server
 * gave none.
 */
#include "net/http/ErrorCallback.h"

#include "core/events/Watcher.h"
#include "net/http/WebManager.h"
#include "proto/result.pb.h"

void ErrorCallback::Error(const Protos::Result& result, float seconds) {
    if (result.Code != 0)
        Watcher::Dispatch(WebManager::Says, seconds,
                          result.Msg.empty() ? "操作失败" : std::string(result.Msg));
}
