// The letters in the bottles.
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/album/PhotoVideoController.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "player/hud/RefreshSceneView.h"
#include "scene/RefreshSceneController.h"
#include "social/bottles/DriftBottleController.h"
#include "social/bottles/DriftBottleView.h"
#include "social/friends/FollowButton.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/widgets/Draft.h"
#include "ui/widgets/GenderSign.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIDriftBottle_read, Behaviour, FIELDS(Photo, PhotoBeside, Head, Words, Name, Kind, Follow))
DESCRIBE(UIDriftBottle_write, Behaviour,
         FIELDS(Title, Text, Picture, Photo, Change, Throw, Answer, Send),
         METHODS(Btn_Photot, RemovePhoto, Btn_FaSong, Btn_HuiFu, OnTyped))

// -- Somebody else's ----------------------------------------------------------------------------------------

void UIDriftBottle_read::Show(const Shared<BottleData>& letter) {
    // The letter must have a master, which is read without a test here. The page offers BottleRead
    // only where HasLetter() is true, and that includes it.
    mBottleData = letter;
    const auto& writer = *letter->master;
    for (const auto& photo : {Photo, PhotoBeside}) {
        // Picks one of the two places. In landscape PhotoBeside gives true == true and Photo false
        // == true, so the one beside shows; upright it is the other way round. Without an icon
        // both stay hidden.
        bool isPlace = (photo == PhotoBeside) == *LandScapeChange::isLandscape;
        photo->ThisNode().SetActive(isPlace && !letter->icon.empty());
        PictureLoader::Show(photo, letter->icon, DownType::Album);
    }
    Words->SetText(engine::PeersText(letter->content));
    // The same view serves letter after letter, so it goes back to the start of the text.
    Words->ThisNode().GetAbove<engine::ScrollView>()->SetOffset({});
    Name->SetText(engine::PeersText(writer.nickname));
    PictureLoader::ShowHead(Head, writer.avatar, writer.user_id);
    Follow->Show(writer.user_id, -1); // -1: not known yet
    // Hidden until OnWriter knows the gender, or the sign of the previous writer would stay.
    Kind->SetActive(false);
    writer_.Ask(writer.user_id);
}
// True after Show in landscape with a photo. UIDriftBottle::Read asks this to decide about the
// bottle.
bool UIDriftBottle_read::HasPhotoBeside() const { return PhotoBeside->ThisNode().IsSwitchedOn(); }
void UIDriftBottle_read::OnWriter(const Shared<JsonUserInfoData>& writer) {
    PictureLoader::ShowHead(Head, writer->avatar);
    if (Follow->Follow() < 0) // below 0: the user hasn't tapped it meanwhile
        Follow->Show(writer->user_id, writer->follow);
    GenderSign::Show(Kind, writer->gender);
}

// -- One's own ----------------------------------------------------------------------------------------------

DriftBottleDataModel::Letter& UIDriftBottle_write::Draft() const {
    // Looked up on each use and not kept, because OnSent erases the draft and a stored reference
    // would then dangle.
    return DriftBottleController::GetInstance()->DraftFor(bottle_);
}
bool UIDriftBottle_write::IsAnswer() const { return bottle_->HasLetter(); }

void UIDriftBottle_write::Show(const Shared<BottleData>& bottle) {
    // Has to come first: IsAnswer() and Draft() below both go by bottle_.
    bottle_ = bottle;
    if (IsAnswer())
        ShowTranslated(Title, "回信给{0}", {engine::PeersText(bottle->master->nickname)});
    else
        ShowTranslated(Title, "写给捡到的人");
    Photo->SetActive(!IsAnswer());
    Throw->ThisNode().SetActive(!IsAnswer());
    Answer->SetActive(IsAnswer());
    // Hands over a copy, since OnTyped writes to this same string and could be called while the
    // field takes its text.
    Text->SetText(std::string(Draft().words));
    ShowPhoto();
}

void UIDriftBottle_write::OnTyped(const std::string& text) { Draft().words = text; }
void UIDriftBottle_write::PerFrame() {
    // Checked each frame, so the buttons follow both the typing and the reply to a send. Text of
    // nothing but blanks doesn't count as a letter.
    bool may =
        !DriftBottleController::GetInstance()->IsSending() && !engine::Trim(Text->Text()).empty();
    for (const auto& button : {Throw, Send})
        button->SetInteractable(may);
}

void UIDriftBottle_write::Btn_Photot() {
    auto album = PhotoVideoController::GetInstance();
    // The type is set before the album opens. DriftBottleController::OnCloseView recognises by it
    // that the album was opened for a bottle, and closes it along with the page.
    album->mDataModel->SetPhotoVideoType(PhotoVideoType::DriftBottleAlbum);
    album->SetPhotoVideoCall({this, &UIDriftBottle_write::SetPhotoVideoCall});
    album->SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
}
void UIDriftBottle_write::SetPhotoVideoCall(const int&,
                                            const List<Shared<JsonPhotoVideoDataList>>& chosen) {
    // Coming back with nothing chosen keeps the photo that the draft had.
    if (chosen.empty())
        return;
    Draft().photo = chosen.front()->album_url;
    ShowPhoto();
}
void UIDriftBottle_write::RemovePhoto() {
    Draft().photo.clear();
    ShowPhoto();
}
void UIDriftBottle_write::ShowPhoto() {
    const std::string& photo = Draft().photo;
    Picture->ThisNode().SetActive(!photo.empty());
    PictureLoader::Show(Picture, photo, DownType::Album);
    ShowTranslated(Change->ThisNode().Find("Label")->Get<engine::Label>(),
                   photo.empty() ? "加一张照片" : "换一张照片");
}

void UIDriftBottle_write::Btn_FaSong() {
    // Remembers which bottle was sent. If the page shows another one when the reply comes, it
    // stays open, as it does after a refusal.
    auto done = [this, bottle = bottle_](const bool& isSent) {
        if (isSent && bottle == bottle_)
            ThisNode().GetAbove<UIDriftBottle>()->HideAll();
    };
    DriftBottleController::GetInstance()->Send(bottle_, {this, done});
}

void UIDriftBottle_write::Btn_HuiFu() {
    using Ways = MyMessNewsFeedController;
    // Writer and words are copied now, as the callback runs from BackHome and must not depend on
    // this page or its bottle. It needs a bottle with a letter, since writer is used untested. For
    // user 42 the words go under "chat 42". The leading :: is needed because Draft alone means the
    // method here.
    auto chat = [writer = bottle_->master, words = Draft().words] {
        ::Draft::GiveBack("chat " + writer->user_id, words); // the draft goes on as the chat's
        Ways::NewsFeed_Chat(Ways::Stranger, writer->user_id, writer->nickname, writer->avatar);
    };
    RefreshSceneController::GetInstance()->refreshSceneView->getrefreshview()->BackHome(
        Callback<>(chat));
}
