// TableEvent: a step of a game at a table, as the server told it. What can happen says the game's own class:
//
//   class SKEvent final : public TableEvent<eSKEvent, Protos::SVoteResultPush> {...};
#pragma once

template <class Topic, class VoteResult>
class TableEvent : public Record {
public:
    Topic topic{};
    List<std::string> users;   // who acts: reports, votes, talks
    List<std::string> targets; // whom it hits
    std::int64_t createtime = 0;
    int round = 0;
    Shared<VoteResult> voteResultPush; // of a vote

    std::string FirstUser() const { return users.empty() ? "" : users.front(); }
    std::string FirstTarget() const { return targets.empty() ? "" : targets.front(); }

    bool Is(const auto& told) const {
        return unsigned(topic) == told.Topic && createtime == told.CreateTime;
    }
    // Whether the events that the server has told belong to another game than those that are known.
    template <class Event>
    static bool AreOfOtherGame(const std::vector<Event>& told, const auto& known) {
        return told.size() < known.size() || (!known.empty() && !known.front()->Is(told.front()));
    }

protected:
    TableEvent() = default;
    explicit TableEvent(const auto& told)
        : topic(Topic(told.Topic)), users(told.Users.begin(), told.Users.end()),
          targets(told.Targets.begin(), told.Targets.end()), createtime(told.CreateTime),
          round(int(told.Round)) {
        if (told.VoteResult)
            voteResultPush = Create<VoteResult>(*told.VoteResult);
    }
};
