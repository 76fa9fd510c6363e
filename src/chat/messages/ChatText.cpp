#include "chat/messages/ChatText.h"

#include "engine/base/Text.h"
#include "engine/text/PeersText.h"

std::string ChatText::Shown(const std::string& content) {
    return engine::Replace(engine::PeersText(content), "<size=2.4em>", "<size=1em>");
}
