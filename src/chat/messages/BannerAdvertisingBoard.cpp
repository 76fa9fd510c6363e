/*
 * Runs announcements one after another across a strip, with one strip for each BannerRoomType,
 * loaded when first needed. The static calls turn chat lines and arrivals into items, and AddData
 * puts them in the queue of the right strip. StartFunc sets an idle strip going; Play runs the
 * front item, and its end removes that item and calls Play again until the queue is empty and
 * EndFunc fades the strip out. The front of connects is thus the text on show. The shared uids
 * holds who needs no announcement on arrival.
 */
#include "chat/messages/BannerAdvertisingBoard.h"

#include "chat/messages/ChatText.h"
#include "chat/messages/WorldText.h"
#include "commerce/vip/VipFuntion.h"
#include "commerce/vip/VipUnitConstant.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "proto/clients.pb.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(BannerAdvertisingBoard, Behaviour, FIELDS(m_rectBg, m_connectText, m_vipIcon))

using Kind = BannerAdvertisingBoardEnumItem;

// -- What is announced ------------------------------------------------------------------------------------------

void BannerAdvertisingBoard::AddData(const std::string& text, const std::string& vipLevelIcon,
                                     Kind kind, BannerRoomType type) {
    AddData({text, vipLevelIcon, kind}, type);
}
void BannerAdvertisingBoard::AddData(const std::vector<std::string>& texts) {
    for (const std::string& text : texts)
        AddData(text, "", Kind::none, BannerRoomType::publicBanner);
}
void BannerAdvertisingBoard::AddData(const std::vector<BannerAdvertisingBoardItem>& items) {
    for (const auto& item : items)
        AddData(item, BannerRoomType::publicBanner);
}

void BannerAdvertisingBoard::ChatMsg(const std::string& content) {
    auto line = WorldText::Read(content);
    if (line && line->kind == WorldText::Loudspeaker &&
        !MainAccountData::blockUser->Contains(Text(line->userId)))
        AddData({.connect = engine::PeersText(line->name) + ": " + ChatText::Shown(line->content),
                 .vipLevelIcon = VipUnitConstant::BadgeOf(line->extra),
                 .enumItem = Kind::bigTrumpet,
                 .userId = line->userId},
                BannerRoomType::publicBanner);
}

void BannerAdvertisingBoard::VIPRoomJion(const Protos::UserDataBase& profile) {
    const std::string id = profile.Userid;
    const int level = VipFuntion::LevelNow(profile.VipLevel, profile.VipEtime);
    // The order of these tests matters. Level 0 ends the test before the id is noted, so somebody
    // who gets VIP later can still be announced. A blocked person is noted all the same, and
    // unblocking them brings no late announcement until ClearLeavel forgets the id.
    if (level == 0 || !uids->insert(id).second || MainAccountData::blockUser->Contains(Text(id)))
        return;
    AddData({.connect = engine::PeersText(profile.UserName) + ": " + Translated("进入场景"),
             .vipLevelIcon = VipUnitConstant::BadgeOf(ToText(level)),
             .enumItem = Kind::bigTrumpet,
             .userId = id},
            BannerRoomType::room);
}
// Notes the id without announcing it, so that a later VIPRoomJion for this person stays silent.
void BannerAdvertisingBoard::WasHere(const std::string& userId) { uids->insert(userId); }
void BannerAdvertisingBoard::ClearLeavel(const std::string& userId) { uids->erase(userId); }
void BannerAdvertisingBoard::Clear() {
    uids->clear();
    // Only the strip of the room is stopped; public announcements run on.
    StopPlayer(BannerRoomType::room);
}

// -- The strips -------------------------------------------------------------------------------------------------

void BannerAdvertisingBoard::Created() {
    Watcher::On(MessageTypes::BlockThisUser, {this, &BannerAdvertisingBoard::OnBlocked});
}

// A blocked person's words stop running by, and those that wait don't come.
void BannerAdvertisingBoard::OnBlocked(const std::string& userId) {
    // Has to be read before the erasing, which may put another item in front. If the blocked
    // person's text was only waiting, the one on show runs on undisturbed.
    const bool isShown = !connects.empty() && connects.front().userId == userId;
    std::erase_if(connects, [&](const auto& item) { return item.userId == userId; });
    if (isShown)
        Play();
}

static std::string NameOf(BannerRoomType type) {
    return "BannerAdvertisingBoard_" + std::string(EnumName(type));
}
static Ref<Node> Layer() {
    return brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Guide);
}

// Strips are found again by their node's name, so AddData has to name a new one, or the next call
// would load another.
Ref<Node> BannerAdvertisingBoard::Find(BannerRoomType type) { return Layer()->Find(NameOf(type)); }

void BannerAdvertisingBoard::AddData(const BannerAdvertisingBoardItem& item, BannerRoomType type) {
    auto board = Find(type);
    if (!board) {
        board = ConstantUtils::LoadResouces<Node>(type == BannerRoomType::room
                                                      ? "UI/Common/BannerAdvertisingBoardRoom"
                                                      : "UI/Common/BannerAdvertisingBoard",
                                                  Layer());
        if (!board)
            return;
        board->SetName(NameOf(type));
        engine::LayOutMarked(); // a text runs as far as the strip is wide
    }
    board->Get<BannerAdvertisingBoard>()->StartFunc(item);
}

void BannerAdvertisingBoard::StopPlayer(BannerRoomType type) {
    auto node = Find(type);
    if (!node)
        return;
    auto board = node->Get<BannerAdvertisingBoard>();
    // With the queue empty, Play stops the running text and fades the strip out.
    board->connects.clear();
    board->Play();
}

void BannerAdvertisingBoard::StartFunc(const BannerAdvertisingBoardItem& item) {
    connects.push_back(item);
    // More than one item means that a text is running, and its end will get to this one. Calling
    // Play here would start that text again.
    if (connects.size() > 1)
        return;
    ConstantUtils::SetCanvasGroup(this, false, 1, 0.3f); // touches go through to the world
    Play();
}

void BannerAdvertisingBoard::Play() {
    // Play may come in the middle of a run, from OnBlocked or StopPlayer. A tween left alive would
    // keep moving the text and at its end remove an item that isn't its own.
    engine::KillTweens(&m_connectText->ThisNode());
    if (connects.empty())
        return EndFunc();
    constexpr float Usual = 8;
    const auto& item = connects.front();
    ThisNode().SetLastSibling();
    // The icon stays hidden until its picture has loaded, so the badge of the text before doesn't
    // appear beside this one.
    m_vipIcon->ThisNode().SetActive(false);
    if (item.enumItem == Kind::bigTrumpet)
        PictureLoader::Show(m_vipIcon, item.vipLevelIcon, DownType::Texture,
                            {this, [this] { m_vipIcon->ThisNode().SetActive(true); }});

    m_connectText->SetText(item.connect);
    auto& text = m_connectText->ThisNode().Rectangle();
    // Measured after SetText, as the width depends on the new text.
    float width = m_connectText->PreferredWidth(), shown = m_rectBg->Rectangle().Width();
    text.SetWidth(width);
    // The text starts at shown and moves left to end. In a strip 400 wide, a text of 300 ends at
    // -180 and one of 600 at -380, further by the 200 that don't fit. Without a time of their own
    // both take equally long, so the longer text moves faster.
    float end = -0.45f * shown - std::max(0.f, width - shown);
    engine::StartTween(
        &m_connectText->ThisNode(), item.time < 0 ? Usual : item.time,
        [=, &text](float t) { text.SetAnchoredPosition({engine::Mix(shown, end, t), 0}); })
        .SetEase(engine::Ease::Linear)
        .OnComplete({this, [this] {
                         // The item leaves the queue only once its run is over; until then its
                         // place in front makes StartFunc wait and lets OnBlocked recognise it.
                         connects.pop_front();
                         Play();
                     }});
}

void BannerAdvertisingBoard::EndFunc() { ConstantUtils::SetCanvasGroup(this, false, 0, 0.3f); }
