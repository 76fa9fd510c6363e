/*
 * Runs the singing panel between the song queues, the voice service and the words on screen. A
 * queue calls SongBegins, which loads the words and starts the scoring, and later SongEnds, which
 * shows the results before the words are cleared. In between, ReadKRCFile's KRCEffect brings each
 * change of lines to Words, which hands them on to MusicSingMeshSet. The state of the buttons is
 * worked out afresh by ShowTools from the MusicA queue, so it has to run after whatever changes
 * that queue or the song.
 */
#include "games/singing/SingDataMono.h"

#include "chat/presets/VoicePresetEffect.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Icon.h"
#include "games/singing/HeadMusicUIMono.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/SongQueue.h"
#include "games/singing/picker/GradeSystemUi.h"
#include "games/singing/picker/MusicHnitSong.h"
#include "games/singing/picker/MusicProSettlementUI.h"
#include "games/singing/picker/SongPicker.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/RoomButtons.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SingDataMono, Behaviour,
         FIELDS(readKRCFile, SingLayout, Heads, PauseButton, nextSing, PrestCanvas, PauseIcon,
                CHANGEYCorBC, AllCanvas, gradeSystemUi, musicProSettlementUI, musicHnitSong),
         METHODS(OpenSongs, Pause, Next, ChangeVoice, HearMyself, ChangeOriAndAccom))

void SingDataMono::Created() {
    Instance = this;
    gradeSystemUi->Follow(readKRCFile);
    readKRCFile->KRCEffect.Add({this, &SingDataMono::Words});
    Watcher::On(RoomButtons::Changed, {this, &SingDataMono::ShowButtons});
    ShowButtons();
}

// AskForTurn moves the question out of this panel to the popup root, so it wouldn't go away
// together with the panel.
void SingDataMono::Destroyed() {
    if (musicHnitSong)
        Destroy(&musicHnitSong->ThisNode());
}

void SingDataMono::ShowButtons() {
    // Both have to agree: if something covers the buttons, a change in RoomButtons can't bring
    // them back, and the other way round.
    SingLayout->SetActive(hasButtons_ && RoomButtons::Shows(RoomButtons::Songs));
}

void SingDataMono::SetCanvasShow(bool isactive) {
    hasButtons_ = isactive;
    ShowButtons();
    // This one isn't opened again when the buttons come back; ChangeVoice does that on a tap.
    if (!isactive)
        PrestCanvas->SetActive(false);
    UpdataHeadUI();
    ShowTools();
}

// -- Songs that wait -------------------------------------------------------------------------------------------------

void SingDataMono::OpenPicker() { AllCanvas->Open(); }
void SingDataMono::OpenSongs() {
    *chatMusicPage = ChatMusicPage::MusicA;
    OpenPicker();
}
void SingDataMono::ClosePicker() { AllCanvas->ThisNode().SetActive(false); }

void SingDataMono::UpdataHeadUI() {
    std::vector<const SongQueue::Song*> singers;
    // Each user gets one head, in the order of their first song. With songs of A, B, A and three
    // heads, the heads show A, B and nobody.
    for (const auto& song : SongQueue::Of(ChatMusicPage::MusicA)->Songs())
        if (std::ranges::none_of(singers, [&](auto* one) { return one->UserId == song.UserId; }))
            singers.push_back(&song);
    const auto heads = Heads->GetAllBelow<HeadMusicUIMono>(Inactive::Include);
    for (std::size_t i = 0; i < heads.size(); ++i)
        heads[i]->SetInfo(i < singers.size() ? singers[i] : nullptr);
}

void SingDataMono::UpDataSingList() {
    // A closed picker isn't redrawn, but the buttons depend on the queue too and are updated
    // either way.
    if (AllCanvas->ThisNode().IsActive())
        AllCanvas->ShowQueue();
    ShowTools();
}

// The question lies among the dialogs: other pages can hide this one, and whoever doesn't answer sings.
void SingDataMono::AskForTurn(float seconds, const Callback<bool>& answered) {
    AskedNow::InDialog(musicHnitSong->ThisNode());
    musicHnitSong->ThisNode().SetParent(
        brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup), Keep::LocalPlace);
    musicHnitSong->StartSet(seconds, answered);
}
void SingDataMono::TakeBackTurn() { musicHnitSong->TakeBack(); }

// -- The song that plays ---------------------------------------------------------------------------------------------

// The user's own, if they sing now.
static Shared<PointSingInfo> OwnSong() {
    // MusicA is asked first, so its song wins if both queues have one playing. A page may have no
    // queue.
    for (auto page : {ChatMusicPage::MusicA, ChatMusicPage::Component})
        if (auto queue = SongQueue::Of(page); queue && queue->Playing())
            return queue->Playing();
    return {};
}

void SingDataMono::SongBegins(const Shared<SongKrcData>& words, const std::string& resourceId,
                              Shows shows) {
    const bool showsAll = shows == Shows::Everything;
    readKRCFile->AddWordSEvent(); // songs of another page may have taken the listener away
    // The scoring is on in both cases; only the display of the words depends on `shows`.
    readKRCFile->GetKrcData(words, resourceId, true, showsAll);
    ChangePauseSprite(false);
    if (showsAll) {
        AskedNow::ToAct(); // closes what would hide the words
        gradeSystemUi->Enter();
        // Set silently, as the next line picks the track itself; otherwise the switch could ask
        // for it a second time.
        CHANGEYCorBC->SetOnSilently(true);
        ChangeOriAndAccom(true);
    }
    ShowTools();
}

void SingDataMono::SongEnds(Shows shows) {
    if (shows == Shows::Everything) {
        // The scores are read and the grades handed over first, since Exit and Clear below end
        // what they come from.
        musicProSettlementUI->Enter({readKRCFile->GETAllScore(), readKRCFile->GETAverageScore()},
                                    *gradeSystemUi);
        gradeSystemUi->Exit();
        // The switch for hearing oneself can only be reached during a song.
        auto ownVoice = PrestCanvas->FindDeep("HeadMic");
        ownVoice->GetBelow<engine::Toggle>(Inactive::Include)->SetOn(false);
    }
    readKRCFile->Clear(true);
    PrestCanvas->SetActive(false);
    ShowTools();
}

void SingDataMono::Words(const std::array<std::string, 3>& lines) {
    MusicSingMeshSet::SetWord(lines);
}

// -- Its buttons -----------------------------------------------------------------------------------------------------

void SingDataMono::ShowTools() {
    auto queue = SongQueue::Of(ChatMusicPage::MusicA);
    // Playing() is the user's own song, while Songs() holds everybody's. So a listener gets the
    // button for the next song, but none for the pause.
    const bool sings = bool(queue->Playing());
    nextSing->SetActive(!queue->Songs().empty());
    PauseButton->SetActive(sings);
    PrestCanvas->FindDeep("Song")->SetActive(sings);
    PrestCanvas->GetBelow<VoicePresetEffect>(Inactive::Include)->SetMayTry(!SongQueue::IsOwnTurn());
}

void SingDataMono::ChangePauseSprite(bool isPaused) {
    IsPause = isPaused;
    // The icon shows what a tap will do, not the present state: "play" while the song is paused.
    PauseIcon->SetIcon(isPaused ? "play" : "pause");
}

void SingDataMono::Pause() {
    ChangePauseSprite(!IsPause);
    if (IsPause)
        PersonalChatVoice::Instance()->MusicPuase({});
    else
        PersonalChatVoice::Instance()->MusicResume({});
}

void SingDataMono::Next() {
    auto queue = SongQueue::Of(ChatMusicPage::MusicA);
    if (queue->Songs().empty() || queue->SwallowsTap())
        return;
    // A copy, because the queue can move on while the question is open. The answer then still
    // concerns the song that was asked about, not the one that is first by then.
    const auto song = queue->Songs().front();
    // One's own song ends without a question; only somebody else's needs a confirmation.
    if (song.UserId == OwnId())
        return queue->SkipOwn();
    HintBillboard::Show("提示", "别人正在唱，要切歌吗？", {this, [=](bool isSure) {
                                                               if (isSure)
                                                                   queue->SkipSong(song);
                                                           }});
}

void SingDataMono::ChangeVoice() { PrestCanvas->SetActive(true); }
void SingDataMono::HearMyself(const bool& hears) {
    PersonalChatVoice::Instance()->EnableInEarMonitoring(hears);
}
void SingDataMono::ChangeOriAndAccom(const bool& isOri) {
    // Track 0 is the one with the singer, 1 the one without. If the user has no song playing, the
    // switch changes nothing.
    if (auto song = OwnSong())
        PersonalChatVoice::Instance()->SetAudioTrackIndex(song->has_original, isOri ? 0 : 1);
}
