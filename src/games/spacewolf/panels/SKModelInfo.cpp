/*
 * Shows a user's seat and name, and separately the portrait that SKModelRenderCtr draws.
 * SKModelPicture follows `changed` while it is enabled.
 */
#include "games/spacewolf/panels/SKModelInfo.h"

#include "engine/gfx/RenderTexture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/framework/PlayerNames.h"
#include "games/spacewolf/SKModelRenderCtr.h"
#include "games/spacewolf/SKUser.h"

DESCRIBE(SKModelInfo, Behaviour, FIELDS(sit, _name))
DESCRIBE(SKModelPicture, Behaviour)

void SKModelInfo::SetInfo(const Shared<SKUser>& user) {
    // Comes before the check, so that a null user hides the node and a later one brings it back.
    ThisNode().SetActive(bool(user));
    if (!user)
        return;
    sit->SetText(ToText(user->Sit));
    _name->SetText(PlayerNames::NameOf(user->UserId));
}

void SKModelPicture::Enabled() {
    auto portrait = SKModelRenderCtr::Instance();
    Get<engine::Picture>()->SetTexture(portrait->Picture());
    portrait->changed.Add({this, &SKModelPicture::ShowHead});
    // `changed` tells of later changes; this call catches up with what happened while disabled.
    ShowHead();
}
void SKModelPicture::Disabled() {
    SKModelRenderCtr::Instance()->changed.Remove({this, &SKModelPicture::ShowHead});
}
void SKModelPicture::ShowHead() {
    PlayerNames::ShowHead(ThisNode(), SKModelRenderCtr::Instance()->Absent());
}
