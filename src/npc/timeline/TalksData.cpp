/*
 * Turns the server's rows for one conversation into records, and works out which answers a line
 * really offers. Ask sends the conversation's id, Read makes the list from the reply, and a
 * refusal ends in the same callback with none.
 */
#include "npc/timeline/TalksData.h"

#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"

DESCRIBE(TalkData, Record,
         FIELDS(dialog_id, dialog_type, dialog_next_id, dialog_content, dialog_camera,
                dialog_action, dialog_answer_a, dialog_answer_b, dialog_answer_c, dialog_answer_d,
                dialog_answer_e, dialog_filter, dialog_shake, dialog_duration, dialog_voice,
                dialog_voice_volume))
DESCRIBE(TalksData, Record, FIELDS(talkDatas))

std::array<std::string, TalkData::Answers> TalkData::GetAnswers() const {
    std::array<std::string, Answers> answers = {dialog_answer_a, dialog_answer_b, dialog_answer_c,
                                                dialog_answer_d, dialog_answer_e};
    // A type "2" line with the answers "Yes" and "0" keeps the first and clears the second; with
    // type "1" both are cleared. A cleared answer keeps its place, so the index still tells which
    // of a to e it was.
    constexpr int Question = 2;
    for (std::string& answer : answers)
        if (answer == "0" || engine::ParseInteger(dialog_type) != Question)
            answer.clear();
    return answers;
}

Shared<TalksData> TalksData::Read(const Json& lines) {
    auto talks = Create<TalksData>();
    talks->talkDatas = SharedCall::Rows<TalkData>(lines);
    return talks->talkDatas.empty() ? nullptr : talks;
}

void TalksData::Ask(const std::string& dialogId, const Callback<Shared<TalksData>>& callback) {
    SharedCall::Ask(
        PROTOCOLS::sceneMineTimelineDialog, {{"dialog_id", dialogId}},
        Callback<Json>([callback](const Json& reply) { callback(Read(reply["dialog_list"])); }),
        Callback<Json>([callback](const Json& refusal) {
            SharedCall::SayRefused(refusal);
            // Called here too, so that whoever asked isn't left waiting.
            callback(nullptr);
        }));
}
