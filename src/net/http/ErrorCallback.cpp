#include "net/http/ErrorCallback.h"

#include "proto/result.pb.h"
#include "ui/dialogs/UniversalHnit.h"

void ErrorCallback::Error(const Protos::Result& result) {
    if (result.Code != 0)
        UniversalHnit::Show(2, result.Msg);
}
