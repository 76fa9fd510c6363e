/*
 * Downloads one file per click and shows the received and total size each frame until the request
 * has ended. While mRequest is set, more clicks do nothing.
 */
#include "devtools/net/Nettest.h"

#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "engine/web/WebRequest.h"

DESCRIBE(Nettest, Behaviour, FIELDS(text), METHODS(ClickDown))

using engine::WebRequest;

void Nettest::ClickDown() {
    if (mRequest)
        return;
    mRequest = WebRequest::Get(MainAccountData::Instance()->cdn_url + "/baking/windows/xuexiao");
    mRequest->Send({this, [this](const Shared<WebRequest>& request) {
                        if (!request->Succeeded())
                            Log::Error(request->Error());
                        mRequest = nullptr;
                    }});
}

// Whole kilobytes are counted first: 1536 bytes give "1.0KB". 1024 kilobytes still read
// "1024.0KB", and 1025 become "1.001M".
static std::string SizeText(long long bytes) {
    long long kilobytes = bytes / 1024;
    return kilobytes < 1025 ? engine::ToFixed(double(kilobytes), 1) + "KB"
                            : engine::ToFixed(double(kilobytes) / 1024, 3) + "M";
}

void Nettest::PerFrame() {
    if (!mRequest)
        return;
    std::string total = mRequest->Header("Content-Length");
    // The total stays "0.0" as long as no Content-Length is known.
    text->SetText(SizeText(mRequest->ReceivedBytes()) + "/" +
                  (total.empty() ? "0.0" : SizeText(engine::ToLong(total))));
}
