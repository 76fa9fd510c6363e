/*
 * Chooses the toast for a refusal: SayWhy prefers the server's message and is silent on null,
 * SayFailed is silent if WebManager has said why.
 */
#include "ui/dialogs/SayWhy.h"

#include "net/http/WebManager.h"
#include "ui/dialogs/UniversalHnit.h"

void SayWhy(const Json& refusal, const std::string& otherwise) {
    constexpr float Readable = 3; // seconds
    const std::string why = refusal["message"].AsText();
    if (!refusal.IsNull())
        Toast(why.empty() ? otherwise : why, Readable);
}

void SayFailed(const Json& refusal, const std::string& what) {
    if (!WebManager::HasSaidWhy(refusal))
        Toast(what);
}
