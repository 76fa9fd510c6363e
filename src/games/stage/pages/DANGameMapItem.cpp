/*
 * Shows a room's picture and, when asked, grows and then reveals the room's name, description and
 * type. InitMap() has to come before ShowInfor(), which reads the room that it stored.
 */
#include "games/stage/pages/DANGameMapItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/stage/DANGameConfig.h"
#include "ui/widgets/PictureLoader.h"

namespace DANGame {

DESCRIBE(DANGameMapItem, Behaviour, FIELDS(icon, dim, inforpan, gamename, gamedesctext, gametype))

void DANGameMapItem::InitMap(const Shared<DANGameRoomData>& room) {
    mroomdata = room;
    inforpan->SetActive(false);
    PictureLoader::Show(icon, room->room_icon, DownType::Texture);
}

void DANGameMapItem::Dim(bool on) { dim->SetActive(on); }

void DANGameMapItem::ShowInfor(const Callback<>& action) {
    constexpr float Larger = 1.3f, Seconds = 1;
    // Taken once, before the tween starts, so each step scales the original size: from 1 it passes
    // 1.15 halfway and ends at 1.3. Scaling the current size would multiply the growth with every
    // frame.
    Vector3 from = ThisNode().LocalScale();
    engine::StartTween(this, Seconds, [=, this](float part) {
        ThisNode().SetLocalScale(from * engine::Mix(1.f, Larger, part));
    }).OnComplete({this, [=, this] {
                       inforpan->SetActive(true);
                       ShowTranslated(gamename, mroomdata->room_name);
                       ShowTranslated(gamedesctext, mroomdata->room_desc);
                       ShowTranslated(gametype, mroomdata->room_type_name);
                       action();
                   }});
}

} // namespace DANGame
