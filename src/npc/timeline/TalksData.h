// TalksData: what somebody of the world says, line by line. The server has each conversation by its id.
#pragma once

class TalkData final : public Record {
    DESCRIBED(TalkData)

    static constexpr int Answers = 5;

    Text dialog_id;      // the conversation's end tells it
    Text dialog_type;    // "2": a question
    Text dialog_next_id; // for those who write them
    Text dialog_content;
    // Who speaks, by the tid that the scene's timelines have for them; "0": the user.
    Text dialog_camera;
    Text dialog_action; // a clip that they play meanwhile
    Text dialog_answer_a, dialog_answer_b, dialog_answer_c, dialog_answer_d, dialog_answer_e;
    Text dialog_filter, dialog_shake; // for those who write them
    Text dialog_duration;             // milliseconds until it goes on by itself
    Text dialog_voice, dialog_voice_volume;

    // "" where there is none, and for all when it is no question.
    std::array<std::string, Answers> GetAnswers() const;
};

class TalksData final : public Record {
    DESCRIBED(TalksData)
    List<Shared<TalkData>> talkDatas;

    static Shared<TalksData> Read(const Json& lines); // the array
    // From the server; no answer or no lines give none.
    static void Ask(const std::string& dialogId, const Callback<Shared<TalksData>>& callback);
};
