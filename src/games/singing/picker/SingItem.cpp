/*
 * Fills one row of the song queue and passes its buttons on to that queue. The row knows its song
 * only by its place, so SetItemData has to run again whenever the queue moves.
 */
#include "games/singing/picker/SingItem.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/singing/SongQueue.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(SingItem, Behaviour, FIELDS(Icon, SingName, Singer, MusicIcon, StickButton, RemoveButton),
         METHODS(Stick, Remove))

void SingItem::SetItemData(const Protos::PointSingData& song, int index) {
    index_ = index;
    const bool isOwn = song.UserId == OwnId();
    auto singer = AiController::GetInstance()->GetAIUserInfo(song.UserId);
    PictureLoader::ShowHead(Icon, song.AvartImage);
    SingName->SetText(engine::PeersText(song.SongName));
    Singer->SetText(isOwn ? Translated("我") : singer ? engine::PeersText(singer->GetName()) : "");
    // Place 0 has the mark and can't be taken out here. An own song at place 1 can be removed but
    // not moved up, as it is next already; from place 2 on it can do both.
    MusicIcon->SetActive(index == 0);
    StickButton->SetActive(isOwn && index > 1);
    RemoveButton->SetActive(isOwn && index > 0);
}

// Looked up at each press, so the row holds no queue of its own.
static Ref<SongQueue> Queue() { return SongQueue::Of(*SingDataMono::chatMusicPage); }
void SingItem::Stick() { Queue()->SingTrick(std::size_t(index_)); }
void SingItem::Remove() { Queue()->REMOVESing(std::size_t(index_)); }
