/*
 * Builds the messages that this client sends in grab-sing, in the classroom and in parkour. The
 * methods fill a protobuf message from their arguments and pass it on, with an opcode to Send or
 * SendSurely, or with a name as text to Push. Nothing is returned to the caller: answers arrive as
 * messages of their own, such as GrabResponse, for which CommadTable has the commands. Lyrics and
 * the preparation of a parkour game are checked first and may not be sent at all.
 */
#include "server/commands/GameMessages.h"

#include "proto/clients.pb.h"
#include "proto/grabsing.pb.h"
#include "proto/paoku.pb.h"
#include "proto/school.pb.h"
#include "room/GameProcedure.h"
#include "server/commands/Sharing.h"

using namespace Sharing;

// -- Grab-sing ---------------------------------------------------------------------------------------

void GameMessages::SongPointJoin(int sit, bool ready) {
    Log::Info("推送准备" + ToText(sit));
    Protos::GPrepareRequest request;
    request.Sit = sit;
    request.Ready = ready;
    Send(Opcode::GPrepareRequest, request);
}

void GameMessages::SongGSongLeadSingNotify(const std::string& songId, long long songTime,
                                           long long endTime) {
    Protos::GSongLeadSingNotify notify;
    notify.SongId = songId;
    notify.SongTime = songTime;
    notify.SongEndTime = endTime;
    SendSurely(Opcode::GSongLeadSingNotify, notify);
}

void GameMessages::SongPoinGrabRequest(int grabId, const std::string& userId) {
    Log::Info(Format("用户抢唱请求服务器  第{0}轮  抢唱id:{1}", grabId, userId));
    Protos::GrabRequest request;
    request.GrabId = grabId;
    request.UserId = userId;
    SendSurely(Opcode::GrabRequest, request);
}

void GameMessages::SongPointGrabResultNotify(int grabId, const std::string& userId, int score) {
    Log::Info(Format("抢唱结果推送分数 {0}", score));
    Protos::GrabResultNotify notify;
    notify.GrabId = grabId;
    notify.UserId = userId;
    notify.Score = score;
    SendSurely(Opcode::GrabResultNotify, notify);
}

void GameMessages::SongDownloadNotify(const std::string& userId, const std::string& songId,
                                      long long time) {
    // The log shows the time divided by 1000, and the cast keeps the fraction: 215500 is logged as
    // 215.5. The message below carries the value undivided.
    Log::Info(Format("歌曲下载完成推送到服务器  歌曲总长度{0} ", float(time) / 1000));
    Protos::GSongDownloadNotify notify;
    notify.UserId = userId;
    notify.SongId = songId;
    notify.LeftTime = time;
    Send(Opcode::GSongDownloadNotify, notify);
}

void GameMessages::FarEndOpenKRCPlane(bool isOpen, const std::string& songName,
                                      const std::string& singer) {
    Protos::OpenKRCPlane panel;
    panel.IsOpen = isOpen;
    // Songer takes the name of the song, and Singer the one who sings it.
    panel.Songer = songName;
    panel.Singer = singer;
    Push("OpenKRCPlane", panel);
}

void GameMessages::FarEndKRCSync(const std::vector<std::string>& lines, ChatMusicPage page) {
    // The message has room for just three lines, and all three are read below. With any other
    // number nothing is sent, so a caller with fewer has to fill up with empty ones.
    if (lines.size() != 3)
        return;
    Protos::KRCSync lyrics;
    lyrics.Top = lines[0];
    lyrics.Mid = lines[1];
    lyrics.Down = lines[2];
    // The page travels as its number, so renumbering ChatMusicPage changes what the receivers
    // read.
    lyrics.ChatMusicPage = int(page);
    Push("KRCSync", lyrics);
}

// -- The classroom -----------------------------------------------------------------------------------

void GameMessages::CPrepareRequest(int roleId) {
    Log::Info(Format("推送选角 {0}", roleId));
    Protos::CPrepareRequest request;
    request.RoleId = roleId;
    Send(Opcode::CPrepareRequest, request);
}

// No field is set: here, and in the next four methods, the opcode alone says what has happened or
// is asked for.
void GameMessages::CEnterClassroomNotify() {
    Send(Opcode::CEnterClassroomNotify, Protos::CEnterClassroomNotify());
}
void GameMessages::CLeaveClassroomNotify() {
    Send(Opcode::CLeaveClassroomNotify, Protos::CLeaveClassroomNotify());
}
void GameMessages::CTeacherApplyNotify() {
    Send(Opcode::CTeacherApplyNotify, Protos::CTeacherApplyNotify());
}
void GameMessages::CStudentScoreRequest() {
    Send(Opcode::CStudentScoreRequest, Protos::CStudentScoreRequest());
}
void GameMessages::CCourseRequest() { Send(Opcode::CCourseRequest, Protos::CCourseRequest()); }

void GameMessages::CStudentScoreNotify(const std::string& userId, int score, int courseId) {
    Protos::CStudentScoreNotify notify;
    notify.UserId = userId;
    notify.Score = score;
    notify.CourseId = courseId;
    Send(Opcode::CStudentScoreNotify, notify);
}

void GameMessages::CTeacherScoreNotify(const std::string& teacherId, int score, int courseId) {
    Protos::CTeacherScoreNotify notify;
    // The id goes into Teacher here, while the student's message above has it in UserId.
    notify.Teacher = teacherId;
    notify.Score = score;
    notify.CourseId = courseId;
    Send(Opcode::CTeacherScoreNotify, notify);
}

void GameMessages::CStudentResultNotify(int count, int courseId) {
    Protos::CStudentResultNotify notify;
    // The count travels in the field called Score.
    notify.Score = count;
    notify.CourseId = courseId;
    Send(Opcode::CStudentResultNotify, notify);
}

void GameMessages::CTruancyCaughtNotify(const std::string& userId) {
    Protos::CTruancyCaughtNotify notify;
    notify.UserId = userId;
    Send(Opcode::CTruancyCaughtNotify, notify);
}

void GameMessages::CStudentRaiseHandsNotify(int number) {
    Protos::CStudentRaiseHandsNotify notify;
    notify.HandsRaise = number;
    Send(Opcode::CStudentRaiseHandsNotify, notify);
}

void GameMessages::CStudentOpenMic(const std::string& userId) {
    Protos::SchoolOpenMic microphone;
    // The sender names itself as the master; the argument is the user whose microphone is meant.
    microphone.MasterId = OwnId();
    microphone.OpenMicId = userId;
    // Receivers go by this text and not by the type of the message, and the two differ here as
    // they do for "SchoolWalk". Both sides have to use the same spelling.
    Push("schoolMic", microphone);
}

// Both ids come from the caller, so this can tell of an arrest between other users.
// SchoolWalkState and AiScorePush fill in the user's own id and speak only for this user.
void GameMessages::CArrestStudent(const std::string& teacherId, const std::string& studentId,
                                  int state) {
    Protos::CArrestStudent arrest;
    arrest.TeacherId = teacherId;
    arrest.ArrestedId = studentId;
    arrest.State = state;
    Push("CArrestStudent", arrest);
}

void GameMessages::SchoolWalkState(int state) {
    Protos::WalkState walk;
    walk.UserId = OwnId();
    walk.State = state;
    Push("SchoolWalk", walk);
}

void GameMessages::AiScorePush(int score) {
    Protos::AiScorePush push;
    push.Uid = OwnId();
    push.Score = score;
    // The own id is part of the name: user 42 pushes under "AiScorePush_42". A receiver must know
    // whose scores it wants in order to listen for them.
    Push("AiScorePush_" + OwnId(), push);
}

// -- Parkour -----------------------------------------------------------------------------------------

static constexpr int DuringGames = 10; // the only kind that may be prepared while a game runs

void GameMessages::PaokuPrepareRequest(int gameType, int player, bool startManual, int waitDuration,
                                       int gameDuration) {
    // While a game runs, only kind 10 gets through: kind 3 returns here without a message or a log
    // entry, so the caller can't tell. When no game runs, every kind is sent.
    if (GameProcedure::GetInstance()->RunningGame() && gameType != DuringGames)
        return;
    Protos::PaokuPrepareRequest request;
    request.GameType = gameType;
    request.Player = player;
    request.StartManual = startManual;
    request.WaitDuration = waitDuration;
    request.GameDuration = gameDuration;
    Send(Opcode::PaokuPrepareRequest, request);
}

void GameMessages::PaokuPassNotify(int gameId, int posId, int costTime, bool isPass) {
    Protos::PaokuPassNotify notify;
    notify.GameId = gameId;
    notify.PosId = posId;
    notify.CostTime = costTime;
    notify.IsPass = isPass;
    SendSurely(Opcode::PaokuPassNotify, notify);
}

// For messages that hold nothing but the game's id. M and the opcode are given separately and
// nothing here compares them, so they must be changed together.
template <class M>
static void SendOfGame(Opcode id, int gameId) {
    M message;
    message.GameId = gameId;
    Send(id, message);
}

void GameMessages::PaokuLeaveNotify(int gameId) {
    SendOfGame<Protos::PaokuLeaveNotify>(Opcode::PaokuLeaveNotify, gameId);
}
void GameMessages::PaokuStartNotify(int gameId) {
    SendOfGame<Protos::PaokuStartNotify>(Opcode::PaokuStartNotify, gameId);
}
// The answer, PaokuReviveResponse, goes to IgnoredCommad in CommadTable, so nothing happens on
// this client through that command.
void GameMessages::PaokuReviveRequest(int gameId) {
    SendOfGame<Protos::PaokuReviveRequest>(Opcode::PaokuReviveRequest, gameId);
}
void GameMessages::PaokuGameFinishNotify(int gameId) {
    SendOfGame<Protos::PaokuGameFinishNotify>(Opcode::PaokuGameFinishNotify, gameId);
}
