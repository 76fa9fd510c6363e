// BannerAdvertisingBoard: a strip on which short announcements run by, one after the other: what people say
// to the whole world through a loudspeaker, and which VIP enters the room. Each has a strip of its own.
//
//   BannerAdvertisingBoard::AddData("Mia: Come to the garden!", "", BannerAdvertisingBoardEnumItem::none,
//                                   BannerRoomType::publicBanner);
#pragma once

#include <deque>
#include <set>

namespace Protos {
struct UserDataBase;
}
namespace engine {
class Label;
class Picture;
} // namespace engine

ENUM(BannerRoomType, room, publicBanner)
ENUM(BannerAdvertisingBoardEnumItem, none, bigTrumpet)

struct BannerAdvertisingBoardItem {
    std::string connect; // the text, with its tags
    std::string vipLevelIcon;
    BannerAdvertisingBoardEnumItem enumItem{}; // bigTrumpet: with the icon
    float time = -1;                           // seconds that it takes; -1: as usual
    std::string userId = {};                   // who says it
};

class BannerAdvertisingBoard final : public Behaviour {
    DESCRIBED(BannerAdvertisingBoard)

    static void AddData(const std::string& text, const std::string& vipLevelIcon,
                        BannerAdvertisingBoardEnumItem kind, BannerRoomType type);
    static void AddData(const BannerAdvertisingBoardItem& item, BannerRoomType type);
    static void AddData(const std::vector<std::string>& texts);
    static void AddData(const std::vector<BannerAdvertisingBoardItem>& items);

    static void ChatMsg(const std::string& content); // a WorldText; it takes those of loudspeakers
    // Once for each stay, and not at all for those who were here before the user.
    static void VIPRoomJion(const Protos::UserDataBase& profile);
    static void WasHere(const std::string& userId);
    static void StopPlayer(BannerRoomType type);
    static void ClearLeavel(const std::string& userId); // when somebody has left
    static void Clear();                                // another room

protected:
    void Created() override;

private:
    static Ref<Node> Find(BannerRoomType type);

    void StartFunc(const BannerAdvertisingBoardItem& item);
    void Play(); // the first that waits
    void EndFunc();
    void OnBlocked(const std::string& userId);

    static inline PerWorld<std::set<std::string>> uids; // here before the user, or announced

    std::deque<BannerAdvertisingBoardItem> connects; // the first one runs by
    Ref<Node> m_rectBg;                              // what shows of the text
    Ref<engine::Label> m_connectText;
    Ref<engine::Picture> m_vipIcon;
};
