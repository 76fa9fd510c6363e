// GameMessages: what NetworkController tells the server about the games that the server runs:
// grab-sing, the classroom and parkour. Scripts call most of the classroom's.
#pragma once

enum class ChatMusicPage : int;

class GameMessages {
public:
    // Grab-sing. Times in milliseconds.
    void SongPointJoin(int sit, bool ready);
    void SongGSongLeadSingNotify(const std::string& songId, long long songTime, long long endTime);
    void SongPoinGrabRequest(int grabId, const std::string& userId);
    void SongPointGrabResultNotify(int grabId, const std::string& userId, int score);
    void SongDownloadNotify(const std::string& userId, const std::string& songId, long long time);
    // The lyrics, for the others in the room.
    void FarEndOpenKRCPlane(bool isOpen, const std::string& songName, const std::string& singer);
    void FarEndKRCSync(const std::vector<std::string>& lines, ChatMusicPage page); // three of them

    void CPrepareRequest(int roleId);
    void CEnterClassroomNotify();
    void CLeaveClassroomNotify();
    void CTeacherApplyNotify();
    void CStudentScoreNotify(const std::string& userId, int score, int courseId);
    void CTeacherScoreNotify(const std::string& teacherId, int score, int courseId);
    void CStudentResultNotify(int count, int courseId);
    void CTruancyCaughtNotify(const std::string& userId);
    void CStudentRaiseHandsNotify(int number);
    void CStudentScoreRequest();
    void CCourseRequest();
    // For the others in the classroom.
    void CStudentOpenMic(const std::string& userId);
    void CArrestStudent(const std::string& teacherId, const std::string& studentId, int state);
    void SchoolWalkState(int state);
    void AiScorePush(int score);

    // Sends nothing while another game runs, unless `gameType` is 10.
    void PaokuPrepareRequest(int gameType, int player, bool startManual, int waitDuration,
                             int gameDuration);
    void PaokuLeaveNotify(int gameId);
    void PaokuStartNotify(int gameId);
    void PaokuPassNotify(int gameId, int posId, int costTime, bool isPass);
    void PaokuReviveRequest(int gameId);
    void PaokuGameFinishNotify(int gameId);
};
