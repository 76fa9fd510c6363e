/*
 * Fills the full-screen page from the model of PhotoVideoShowController: the time, then the photo
 * or film. It all happens once, in FirstRun, so the model must be complete before the page first
 * runs.
 */
#include "media/album/UIPhotoVideoShow.h"

#include "chat/messages/JsonChatDataList.h"
#include "engine/ui/Label.h"
#include "media/album/FilmScreen.h"
#include "media/album/PhotoVideoController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/MyMessageTool.h"

DESCRIBE(UIPhotoVideoShow, Behaviour, FIELDS(Screen, When), METHODS(Btn_CloseBtn))

void UIPhotoVideoShow::FirstRun() {
    if (!PhotoVideoShowController::GetInstance()) // only the template is shown
        return;
    auto shown = PhotoVideoShowController::GetInstance()->mDataModel;
    const auto& item = *shown->mJsonDataList;
    // Zero counts as no time: the label and the node around it stay as the template has them.
    if (long long time = engine::ToLong(item.create_time)) {
        When->SetText(MyMessageTool::TimeShow(time));
        When->ThisNode().Parent()->SetActive(true);
    }
    if (shown->mPhotoVideoType == int(ChatType::video))
        Screen->ShowFilm(item.album_url, item.album_url_show);
    else
        Screen->ShowPhoto(item.album_url);
    // Has to follow ShowFilm, which gives the screen the film to play.
    if (shown->playsAtOnce)
        Screen->Btn_VideoPlay();
}

void UIPhotoVideoShow::Btn_CloseBtn() { SendMessage(GameCustomEvent::CLOSE_PhotoVideoShow_VIEW); }
