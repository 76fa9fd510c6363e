/*
 * Answers the device methods that AdvertService calls, and sends news back to its OnNews as JSON
 * text through Device::Tell. A unit must be loaded before it can be shown, and showing it uses up
 * the load. Without a planned end, a page plays a film until its ring runs out or its button is
 * pressed; with one, no page opens and the end is told right after Shown.
 */
#include "platform/AdvertStandIn.h"

#include "config/AppSettings.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/device/Device.h"
#include "engine/files/Content.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "platform/AdvertService.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

namespace tolvasdk {

using engine::Device;
using Arguments = std::vector<Json>;

constexpr float Length = 5; // seconds of it that must be seen

// Filled by loadAdvert and emptied by showAdvert; as it is a set, loading a unit twice still
// allows only one showing.
static PerWorld<std::set<std::string>> ready; // units that have a clip

static void Tell(AdvertNews news, const std::string& unit) {
    Device::Tell("AdvertService", "OnNews",
                 Json::Object({{"news", EnumName(news)}, {"unit", unit}}).Write());
}

static void End(const std::string& unit, AdvertEnd end) {
    if (end == AdvertEnd::Watched)
        Tell(AdvertNews::Rewarded, unit);
    Tell(AdvertNews::Closed, unit);
}

static void Play(const std::string& unit) {
    auto root = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    auto page = ConstantUtils::LoadResouces<Node>("UI/Platform/Advert", root);
    auto film = page->Find("Film")->Add<engine::VideoPlayer>();
    // Its path; in a package it has none, and time passes without it.
    if (auto clip = engine::Content::Find("films/lanterns.mp4"))
        film->SetAddress(clip->Id());
    // The ring, not the film, decides when enough was seen, so a clip shorter than Length has to
    // go on.
    film->loops = true;
    film->prepared.Add(
        {film, [=] { page->Find("Film")->Get<engine::Picture>()->SetTexture(film->Picture()); }});
    film->Play();
    auto close = [=](AdvertEnd end) {
        // The page is destroyed before the end is told, so it is gone when listeners hear of
        // Closed.
        return Callback<>(page, [=] {
            DestroyNow(page);
            End(unit, end);
        });
    };
    page->Find("Close")->Get<engine::Button>()->clicked.Add(close(AdvertEnd::ClosedEarly));
    auto time = page->Find("Time/Ring")->Get<engine::TimeRing>();
    time->ended.Add(close(AdvertEnd::Watched));
    time->RunOut(Length);
}

void AdvertStandIn::Install() {
    auto on = [](const char* method, auto answer) {
        // Only the first argument is passed on: the unit, or the app id for startAdverts. The
        // sceneId of showAdvert goes unread.
        Device::OnCall(method, [answer](const Arguments& arguments) -> Json {
            return answer(arguments.at(0).AsText());
        });
    };
    // Read anew at each call. It is empty when the setting names no AdvertEnd, and empty differs
    // from Missing, so a clip then counts as there.
    auto planned = [] { return ParseEnum<AdvertEnd>(AppSettings::Get("advert")); };
    on("startAdverts", [](const std::string&) {
        Tell(AdvertNews::Started, "");
        return Json();
    });
    on("loadAdvert", [=](const std::string& unit) {
        bool isThere = planned() != AdvertEnd::Missing;
        if (isThere)
            ready->insert(unit);
        Tell(isThere ? AdvertNews::Loaded : AdvertNews::LoadFailed, unit);
        return Json();
    });
    on("hasAdvert", [=](const std::string& unit) {
        return Json(planned() != AdvertEnd::Missing && ready->contains(unit));
    });
    on("showAdvert", [=](const std::string& unit) {
        if (ready->erase(unit) == 0) {
            Tell(AdvertNews::ShowFailed, unit);
            return Json();
        }
        Tell(AdvertNews::Shown, unit);
        if (auto end = planned())
            End(unit, *end);
        else
            Play(unit);
        return Json();
    });
}

} // namespace tolvasdk
