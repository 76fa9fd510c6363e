/*
 * Keeps one tag for each user id, made when their first place on the screen arrives and moved with
 * every later one. SKcreaterolenamebyhead with false takes it away again. Seat and colour come
 * from SKUserCtr, and are read anew whenever an identity or a seat changes.
 */
#include "games/spacewolf/panels/SKroleuserinfotip.h"

#include "core/events/Hearing.h"
#include "games/framework/PlayerNames.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "ui/widgets/ScreenPart.h"

DESCRIBE(SKroleuserinfotip, Behaviour, FIELDS(orig))

using M = SKmessages;

void SKroleuserinfotip::Created() {
    Hearing hears(this);
    hears(M::SKmoverolenamebyhead, &SKroleuserinfotip::MoveItem);
    hears(M::SKcreaterolenamebyhead, &SKroleuserinfotip::CreateUseritem);
    hears(M::SKsetIdentity, &SKroleuserinfotip::SetColor);
    hears(M::SKuserinfo, &SKroleuserinfotip::SetUserSit);
}

void SKroleuserinfotip::MoveItem(const std::string& userId, Vector3 position) {
    // An unknown id gets an empty entry here, even if it is out of sight. That is why the other
    // methods check the tag before they use it.
    auto& tag = sktipuserDic[userId];
    const bool isSeen = position != Vector3();
    if (!tag && isSeen)
        tag = Make(userId);
    if (tag)
        tag->Get<ScreenPart>()->Over(isSeen ? std::optional(position) : std::nullopt);
}

Ref<SKTipUserItem> SKroleuserinfotip::Make(const std::string& userId) {
    auto tag = orig->ThisNode().Copy(&ThisNode())->Get<SKTipUserItem>();
    // Starts without a seat; ShowWhatIsKnown adds it if the user's record is there.
    tag->SetInfo(PlayerNames::AvatarOf(userId), -1, PlayerNames::NameOf(userId));
    ShowWhatIsKnown(userId, tag);
    return tag;
}

// They come with their first place.
void SKroleuserinfotip::CreateUseritem(const std::string& userId, bool create) {
    if (create)
        return;
    // The node is destroyed before the entry goes, as the entry is the way to reach it.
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

// Goes through all the tags, whoever the message is about, so the parameter isn't needed.
void SKroleuserinfotip::SetColor(const Shared<SKUser>&) {
    for (const auto& [userId, tag] : sktipuserDic)
        if (tag)
            ShowWhatIsKnown(userId, tag);
}
void SKroleuserinfotip::SetUserSit(const Shared<SKUser>& user, bool) { SetColor(user); }
