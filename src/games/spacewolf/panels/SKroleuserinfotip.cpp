#include "games/spacewolf/panels/SKroleuserinfotip.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"
#include "games/framework/PlayerNames.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "player/CameraController.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(SKroleuserinfotip, Behaviour, FIELDS(orig, plates))

using M = SKmessages;

void SKroleuserinfotip::Listen(bool on) {
    auto change = [&](const auto& event, auto hear) {
        on ? Watcher::On(event, {this, hear}) : Watcher::Off(event, {this, hear});
    };
    change(M::SKmoverolenamebyhead, &SKroleuserinfotip::MoveItem);
    change(M::SKcreaterolenamebyhead, &SKroleuserinfotip::CreateUseritem);
    change(M::SKsetIdentity, &SKroleuserinfotip::SetColor);
    change(M::SKuserinfo, &SKroleuserinfotip::SetUserSit);
}

// -- Where they are -----------------------------------------------------------------------------------------------------

void SKroleuserinfotip::MoveItem(const std::string& userId, Vector3 position) {
    auto& tag = sktipuserDic[userId];
    const bool isSeen = position != Vector3();
    if (!tag && isSeen)
        tag = Make(userId);
    if (!tag)
        return;
    std::optional<Vector2> place;
    if (isSeen)
        place = FindRoom(ConstantUtils::CalWorldPositionToLocalRect(
                             &ThisNode(), position, CameraController::GetInstance()->GetCamera()),
                         tag->Rect().Size());
    tag->SetActive(place.has_value());
    if (place)
        tag->SetPosition(place->x, place->y);
}

// What the page shows now.
void SKroleuserinfotip::LookAtPage() {
    covered_.clear();
    for (const auto& plate : plates)
        if (plate->IsActive())
            covered_.push_back(plate->Rectangle().AreaIn(ThisNode()));
}

// Above those that came before it in this picture, and within the page. None below its plates.
std::optional<Vector2> SKroleuserinfotip::FindRoom(Vector2 place, Vector2 size) {
    constexpr float Gap = 8;
    const engine::Rect page = ThisNode().Rectangle().Area();
    const float aside = size.x / 2 + Gap;
    place.x = std::clamp(place.x, page.x + aside, std::max(page.x + aside, page.Right() - aside));
    if (taken_.empty())
        LookAtPage();
    engine::Rect area{place.x - size.x / 2, place.y, size.x, size.y + Gap};
    auto findNext = [&] {
        return std::ranges::find_if(taken_, [&](const auto& tag) { return tag.Overlaps(area); });
    };
    for (auto tag = findNext(); tag != taken_.end(); tag = findNext())
        area.y = tag->Top();
    if (area.Top() > page.Top() ||
        std::ranges::any_of(covered_, [&](const auto& plate) { return plate.Overlaps(area); }))
        return std::nullopt;
    taken_.push_back(area);
    return Vector2{place.x, area.y};
}

Ref<SKTipUserItem> SKroleuserinfotip::Make(const std::string& userId) {
    auto tag = orig->ThisNode().Copy(&ThisNode())->Get<SKTipUserItem>();
    tag->SetInfo(PlayerNames::AvatarOf(userId), -1, PlayerNames::NameOf(userId));
    ShowWhatIsKnown(userId, tag);
    return tag;
}

// They come with their first place.
void SKroleuserinfotip::CreateUseritem(const std::string& userId, bool create) {
    if (create)
        return;
    if (auto* tag = sktipuserDic.Get(userId); tag && *tag)
        Destroy(&(*tag)->ThisNode());
    sktipuserDic.erase(userId);
}

// -- What is known of them ------------------------------------------------------------------------------------------------

void SKroleuserinfotip::ShowWhatIsKnown(const std::string& userId, const Ref<SKTipUserItem>& tag) {
    auto user = SKUserCtr::Instance()->GetData(userId);
    tag->SetSit(user ? user->Sit : -1);
    tag->SetColor(user && user->Identity == eSKIdentity::Bader); // wolves know each other
}

void SKroleuserinfotip::SetColor(const Shared<SKUser>&) {
    for (const auto& [userId, tag] : sktipuserDic)
        if (tag)
            ShowWhatIsKnown(userId, tag);
}
void SKroleuserinfotip::SetUserSit(const Shared<SKUser>& user, bool) { SetColor(user); }
