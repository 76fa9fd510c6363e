#include "net/http/ErrorCallback.h"

#include "core/events/Watcher.h"
#include "net/http/WebManager.h"
#include "proto/result.pb.h"

void ErrorCallback::Error(const Protos::Result& result) {
    if (result.Code != 0 && !result.Msg.empty())
        Watcher::Dispatch(WebManager::Says, 2, result.Msg);
}
