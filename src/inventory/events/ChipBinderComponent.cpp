/*
 * Places a piece in a room on some visits and reports it to the server when the user taps it.
 * InitObject rolls whether it appears at all, InitComplete draws which entry of the list it is,
 * and Play sends that entry's name with the time and a signature. isenableClick lets one request
 * out at a time and is set again after a refusal.
 */
#include "inventory/events/ChipBinderComponent.h"

#include "assets/download/Fetch.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(ChipBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(ChipSegementData, Record, FIELDS(name, prob, prefabPath, prefabName))
DESCRIBE(ChipBinderSaveData, ComponentData, FIELDS(startTime, endTime, prob, lists))
} // namespace ObjComponentConfig

using ObjComponentConfig::ChipSegementData;

// One of them, as often as its share in all says.
static Shared<ChipSegementData> Pick(const List<Shared<ChipSegementData>>& all) {
    auto share = [](const auto& one) {
        constexpr int most = 1'000'000; // anybody may have written them
        return one ? std::clamp(one->prob, 0, most) : 0;
    };
    long long sum = 0;
    for (const auto& one : all)
        sum += share(one);
    // Subtracts shares until the number falls below zero. With shares 50, 0 and 30, a chosen 60
    // becomes 10, stays 10, then reaches -20 and takes the third. Null entries and those with a
    // share of 0 can't be taken this way.
    long long chosen = sum > 0 ? GameTool::Random(0, int(std::min<long long>(sum, INT_MAX))) : 0;
    for (const auto& one : all)
        if ((chosen -= share(one)) < 0)
            return one;
    // Reached when all shares are 0: the first entry that isn't null wins. The result is null just
    // when the list holds no entry at all.
    auto first = std::ranges::find_if(all, [](const auto& one) { return bool(one); });
    return first != all.end() ? *first : nullptr;
}

bool ChipBinderComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    // This draw is thrown away; it tests that the list has a usable entry, which InitComplete
    // relies on when it reads csDataSelect unchecked.
    if (!saved.box || !saved.icon || !settings || !Pick(settings->lists))
        return false;
    constexpr int percent = 100;
    // With prob 30, a roll of 30 or more hides the element for this visit.
    if (GameTool::Random(0, percent) >= settings->prob) {
        saved.element->ThisNode().SetActive(false);
        return false;
    }
    return PAEditorComponentExtension::InitObject<ChipBinderComponent>(
        ComponentClass::ChipBinderSave, saved);
}

void ChipBinderComponent::InitComplete() {
    csDataSelect = Pick(data->lists);
    if (const std::string look = csDataSelect->prefabPath; !look.empty())
        FetchCopy(look, DownType::Fx, {}, &ThisNode());
}

// -- Finding it ------------------------------------------------------------------------------------------------------

void ChipBinderComponent::Play() {
    EnterClickTriggerExit(); // the next tap asks again
    // Reads and clears the flag in one step, so further taps do nothing while a request is under
    // way or after it has succeeded.
    if (!std::exchange(isenableClick, false))
        return;
    const std::string piece = csDataSelect->name,
                      time = ToText((long long)MainAccountData::Instance()->ServerTime());
    // The hash covers the very strings that are sent: piece "M" at time 100 gives "M#100" with the
    // salt behind it.
    WebHttp(piece, time,
            ConstantUtils::Md5Encrypt(piece + "#" + time + AppSettings::Get("finds_salt")));
}

void ChipBinderComponent::WebHttp(const std::string& piece, const std::string& time,
                                  const std::string& sign) {
    auto found = [this](const Json&) {
        Toast("碎片收集成功");
        ThisNode().SetActive(false);
    };
    auto refused = [this](const Json& refusal) {
        isenableClick = true;
        SharedCall::SayRefused(refusal);
    };
    SharedCall::Ask(PROTOCOLS::findRoomPiece, {{"piece_id", piece}, {"time", time}, {"sign", sign}},
                    Callback<Json>(this, found), {this, refused});
}
