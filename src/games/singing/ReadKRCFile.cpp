/*
 * Shows the words of a song in three lines, with the sung part of the middle one laid over it. For
 * the user's own song, GetKrcData loads the words and KrcPrograss then follows the player: it
 * finds the line for the time, shows it and raises KRCEffect for those who share it. For
 * listeners, SetPushWord and SetPushKRCState set lines and title from outside. Load has to store
 * ResourceID before scoring starts, as StartSorce and StopSorce do nothing without one.
 */
#include "games/singing/ReadKRCFile.h"

#include "chat/voice/PersonalChatVoice.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "proto/clients.pb.h"
#include "util/ConstantUtils.h"

DESCRIBE(ReadKRCFile, Behaviour, FIELDS(txtUP, txtMid, txtDown, Sung, authorText))

static const Ref<ZeGoSDKConfig>& Service() { return PersonalChatVoice::Instance()->zeGoSDKConfig; }

void ReadKRCFile::Created() { AddWordSEvent(); }

void ReadKRCFile::Destroyed() { StopSorce(); }

void ReadKRCFile::AddWordSEvent() {
    auto& progress = PersonalChatVoice::Instance()->playMusicPrograssAct;
    // Drops whoever listened before, so the progress goes to this panel alone until someone else
    // is added.
    progress = {};
    progress.Add({this, &ReadKRCFile::KrcPrograss});
}

// -- A song --------------------------------------------------------------------------------------------------------

void ReadKRCFile::Load(const Shared<SongKrcData>& song, const std::string& resourceId, bool issorce,
                       bool isCanvas) {
    GetSong = song;
    ResourceID = resourceId;
    // No line has number -1, so the first line found counts as new and has no line before it to
    // score.
    CurrenLine = HorLine = -1;
    ShowCanvasKRC(isCanvas);
    if (issorce)
        StartSorce();
}

void ReadKRCFile::GetKrcData(const Shared<SongKrcData>& song, const std::string& resourceId,
                             bool issorce, bool isCanvas) {
    Load(song, resourceId, issorce, isCanvas);
    ShowTitle(song->ti, song->ar);
}

// Gives the translated substitute for an empty name, and a filled name as it is.
static std::string Known(const std::string& name, const char* otherwise) {
    return name.empty() ? Translated(otherwise) : name;
}

void ReadKRCFile::GetKrcData(const Shared<SongKrcData>& song, const std::string& resourceId,
                             int songBegin, int songEnd, bool isCanvas, bool issorce) {
    // The player's position is counted from songBegin, so both ends are kept before progress comes
    // in.
    segment_begin = songBegin;
    segment_end = songEnd;
    Load(song, resourceId, issorce, isCanvas);
    ShowTitle(Known(song->ti, "未知"), Known(song->ar, "未知歌手"));
}

void ReadKRCFile::ShowTitle(const std::string& song, const std::string& singer) {
    if (authorText)
        authorText->SetText(engine::PeersText(song + " · " + singer));
}

void ReadKRCFile::ShowCanvasKRC(bool shows) {
    constexpr float Fade = 0.2f;
    ConstantUtils::SetCanvasGroup(this, false, shows ? 1 : 0, Fade);
}

void ReadKRCFile::Clear(bool isStopsorce) {
    // The empty lines are shown here and also raised through KRCEffect below, so that listeners
    // clear theirs.
    shown_ = {};
    ShowLines();
    ShowCanvasKRC(false);
    CurrenLine = -1;
    KRCEffect(shown_);
    if (isStopsorce)
        StopSorce();
}

// -- While it plays ------------------------------------------------------------------------------------------------

void ReadKRCFile::KrcPrograss(std::uint64_t position) {
    // The player counts from the start of the clip, the words from the start of the song. With a
    // clip from 30000, position 1500 means time 31500.
    const int time = segment_begin + int(position);
    IetPrograss(time);
    progressTime = std::uint64_t(time);
    KRCPrograss(progressTime);
}

void ReadKRCFile::IetPrograss(int time) {
    // Without lines there is no last one to look at below.
    if (KrcAllLenth() == 0)
        return;
    const auto& lines = GetSong->lines;
    if (lines.back()->begin_time < time)
        txtDown->SetText("");
    // The end doesn't belong to a line: one that begins at 1000 and lasts 500 covers 1000 to 1499,
    // and 1500 may already be the next one's.
    auto line = std::ranges::find_if(lines, [=](const auto& one) {
        return one->begin_time <= time && time < one->begin_time + one->duration;
    });
    if (line == lines.end()) // between two, the last one stays
        return;
    const int number = int(line - lines.begin());
    // Progress comes many times within a line, but the texts change and KRCEffect is raised just
    // once for it.
    if (number != CurrenLine)
        ShowLine(number);
    const int sung = std::exchange(HorLine, number);
    if (sung >= 0 && sung != number && PushScore && !ResourceID.empty())
        callBackScore(Service()->GetPreviousScore());
    ShowSung(**line, time - (*line)->begin_time);
}

void ReadKRCFile::ShowLine(int line) {
    const auto& lines = GetSong->lines;
    auto text = [&](int number) { return std::string(lines[std::size_t(number)]->content); };
    CurrenLine = line;
    if (line > 1)
        shown_[0] = text(line - 1);
    shown_[1] = text(line);
    // The last line has none after it: of ten lines, number 9 leaves the lower text empty.
    shown_[2] = line + 1 < KrcAllLenth() ? text(line + 1) : "";
    ShowLines();
    KRCEffect(shown_);
}

void ReadKRCFile::ShowLines() {
    txtUP->SetText(engine::PeersText(shown_[0]));
    txtDown->SetText(engine::PeersText(shown_[2]));
    // What was laid over the former middle line doesn't fit the new one.
    Sung->SetText("");
    SetTextLenght(shown_[1]);
}

// Gives the text's parent the width of the text and shrinks it if the node above is narrower: 800
// wide in a room of 400 gives a scale of 0.5, while 300 stays at 1. The lower bound of 1 keeps an
// empty line from dividing by zero.
void ReadKRCFile::SetTextLenght(const std::string& line) {
    txtMid->SetText(engine::PeersText(line));
    const float wide = txtMid->PreferredWidth();
    Node& node = *txtMid->ThisNode().Parent();
    const float room = node.Parent()->Rectangle().Width();
    node.Rectangle().SetWidth(wide);
    node.SetLocalScale(Vector3::One * std::min(1.0f, room / std::max(wide, 1.0f)));
}

// A word counts from its beginning.
void ReadKRCFile::ShowSung(const SongKrcData::KrcLines& line, int time) {
    // The word is added before its end is checked. With words at 0 to 300 and 300 to 500, time 299
    // gives the first and 300 gives both.
    std::string sung;
    for (const auto& word : line.words) {
        sung += word->word;
        if (word->offset + word->duration > time)
            break;
    }
    Sung->SetText(engine::PeersText(sung));
}

// -- For those who listen ------------------------------------------------------------------------------------------

void ReadKRCFile::SetPushWord(const std::string& top, const std::string& middle,
                              const std::string& bottom) {
    // KRCEffect isn't raised here, so received lines aren't sent out again.
    shown_ = {top, middle, bottom};
    ShowLines();
    // No times come with these lines, so the middle one shows as sung in full.
    Sung->SetText(txtMid->Text());
}

void ReadKRCFile::SetPushKRCState(const Protos::OpenKRCPlane& panel) {
    ShowCanvasKRC(panel.IsOpen);
    if (panel.IsOpen) // a closing panel keeps its title while it fades out
        ShowTitle(Known(panel.Songer, "未知"), Known(panel.Singer, "未知歌手"));
}

// -- Scores --------------------------------------------------------------------------------------------------------

void ReadKRCFile::StartSorce() {
    constexpr int Interval = 50;
    if (!ResourceID.empty())
        Service()->StartScore(ResourceID, Interval);
}
void ReadKRCFile::StopSorce() {
    if (!ResourceID.empty())
        Service()->StopScore();
}
int ReadKRCFile::GETAllScore() const { return Service()->GetTotalScore(); }
int ReadKRCFile::GETAverageScore() const { return Service()->GetAverageScore(); }

// -- Of the song ---------------------------------------------------------------------------------------------------

ReadKRCFile::LeadIn ReadKRCFile::GetCurrentLine() const {
    // Finds the first line that ends at or after the clip's start and gives the time from that
    // start to the next line, with the clip's length. For a clip from 30000 to 60000, a line
    // ending at 30500 and the next at 31000, that is 1000 and 30000. The loop leaves out the last
    // line, which has no next.
    for (int i = 0; i + 1 < KrcAllLenth(); ++i) {
        const auto& line = GetSong->lines[std::size_t(i)];
        if (line->begin_time + line->duration >= segment_begin)
            return {GetSong->lines[std::size_t(i + 1)]->begin_time - segment_begin,
                    segment_end - segment_begin};
    }
    return {};
}

// The end of the last line, counted from the start of the song, or 0 without words.
int ReadKRCFile::AllTimeLenth() const {
    return KrcAllLenth() == 0 ? 0
                              : GetSong->lines.back()->begin_time + GetSong->lines.back()->duration;
}
