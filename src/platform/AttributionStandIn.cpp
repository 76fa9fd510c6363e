/*
 * Answers startAttribution and generateInviteLink on a desktop. The first keeps the name of the
 * receiver, which the second needs for its answer, so it must be called first. Results reach the
 * receiver through Device::Tell, while the calls themselves return an empty Json.
 */
#include "platform/AttributionStandIn.h"

#include "engine/base/Text.h"
#include "engine/data/Encode.h"
#include "engine/device/Device.h"

namespace tolvasdk {

using engine::Device;
using Arguments = std::vector<Json>;

static PerWorld<std::string> receiver;

// "https://.../join?deep_link_value=room&deep_link_sub1=7": what stands behind the question mark.
static Json ArgumentsOf(const std::string& link) {
    Json found = Json::Object();
    // Pairs are split before they are decoded, so an encoded & or = stays within its value:
    // a=x%26y gives a the text x&y. A part without = is dropped, and a link without a question
    // mark gives an empty object.
    if (auto begin = link.find('?'); begin != std::string::npos)
        for (std::string_view pair : engine::Split(std::string_view(link).substr(begin + 1), "&"))
            if (auto equals = pair.find('='); equals != std::string_view::npos)
                found.Set(engine::UrlDecode(pair.substr(0, equals)),
                          engine::UrlDecode(pair.substr(equals + 1)));
    return found;
}

void AttributionStandIn::Install() {
    Device::OnCall("startAttribution", [](const Arguments& arguments) {
        *receiver = arguments.at(0).AsText();
        if (std::string link = Device::TakeLink(); !link.empty())
            Device::Tell(
                *receiver, "onDeepLinking",
                Json::Object(
                    {{"status", "Found"}, {"deep_link", ArgumentsOf(link)}, {"is_deferred", false}})
                    .Write());
        return Json();
    });
    Device::OnCall("generateInviteLink", [](const Arguments& arguments) {
        if (Device::GetNetwork() == engine::Network::None)
            Device::Tell(*receiver, "onInviteLinkGeneratedFailure", "there is no network");
        else
            Device::Tell(*receiver, "onInviteLinkGenerated", arguments.at(1).AsText());
        return Json();
    });
}

} // namespace tolvasdk
