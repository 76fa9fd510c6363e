// What there is to do at the local server, and what it brings.
#include "tests/localserver/ServerTest.h"

namespace {

// Checks when a task counts as done, and that its reward can be taken only once. Guests report
// progress or simply act, as by following somebody, and the lists they ask for then show it.
// Rewards are judged by the code of the reply, where "0" means it worked.
class ServerTasksTest : public ServerTest {
protected:
    static void Report(const Ref<Guest>& who, const char* kind) {
        who->Ask("task/taskRecordForClient", {{"task_type", kind}, {"task_finish_num", "1"}});
    }
    // Joins the statuses in the order of the list, one digit for each task: "101" has the first
    // and the third done and the second open.
    static std::string Statuses(const Ref<Guest>& who, const char* list) {
        std::string all;
        const Json reply = who->Ask(list);
        for (const Json& task : reply["task_list"].Items())
            all += task["task_status"].AsText();
        return all;
    }
    static std::string Take(const Ref<Guest>& who, const char* path, const char* id) {
        return CodeOf(who->Ask(path, {{"task_id", id}}));
    }
};

} // namespace

TEST_F(ServerTasksTest, EachTaskBringsItsCoinsOnce) {
    auto ann = Come("Ann"); // going into a room is one of her tasks
    EXPECT_EQ(Statuses(ann, "task/taskNewer"), "001");
    Report(ann, "67");
    EXPECT_EQ(Statuses(ann, "task/taskNewer"), "101");
    EXPECT_NE(Take(ann, "task/taskNewerReceive", "new-friend"), "0") << "it isn't done";
    EXPECT_EQ(Take(ann, "task/taskNewerReceive", "new-look"), "0");
    EXPECT_NE(Take(ann, "task/taskNewerReceive", "new-look"), "0") << "she has it already";
    // The reward for the whole list needs all three tasks; the second is still open until kind
    // "20" is reported below.
    EXPECT_NE(CodeOf(ann->Ask("task/taskNewerComplete")), "0") << "one is left";
    Report(ann, "20");
    EXPECT_EQ(CodeOf(ann->Ask("task/taskNewerComplete")), "0");
    // The same request right after its success is refused, so this reward comes once, too.
    EXPECT_NE(CodeOf(ann->Ask("task/taskNewerComplete")), "0");
    EXPECT_EQ(ann->Ask("task/taskUser")["task"]["user_task"]["newer_reward"].AsInt(), 1);
}

TEST_F(ServerTasksTest, FollowersCountForWhoIsFollowed) {
    auto ann = Come("Ann"), ben = Come("Ben");
    ben->Ask("circle/friendFollow", {{"user_id_f", ann->id}});
    // Reads the progress of the first achievement in the first group, which counts followers.
    auto fans = [](const Ref<Guest>& who) {
        return who->Ask("task/achievementList")["task_list"][0][0]["task_finish_num"].AsInt();
    };
    EXPECT_EQ(fans(ann), 1);
    // Ben follows but isn't followed, so his own count stays 0.
    EXPECT_EQ(fans(ben), 0);
}

TEST_F(ServerTasksTest, ARoomHasItsGoals) {
    auto ann = Come("Ann");
    auto take = [&](const char* id) {
        return CodeOf(ann->Ask("task/taskGuideReceive", {{"type", "1"}, {"target_id", id}}));
    };
    EXPECT_EQ(ann->Ask("task/taskGuide", {{"type", "1"}})["task_list"]["task_num_finish"].AsInt(),
              1);
    EXPECT_EQ(take("11"), "0");
    EXPECT_NE(take("11"), "0");
    EXPECT_NE(take("10"), "0") << "another stage is open";
    // A type that doesn't exist gets a reply without a list.
    EXPECT_FALSE(ann->Ask("task/taskGuide", {{"type", "999"}}).Has("task_list"));
}
