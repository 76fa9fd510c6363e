// Several people sing in one room. Each has a list of their own; the server keeps the one that was written last, and tells the
// others of it a while later.
#include "games/singing/SongList.h"

#include <gtest/gtest.h>

#include <deque>
#include <random>

namespace {

using Song = SongList::Song;

// Plays the server and its clients without a network: room is the list that was written last, and
// each client has a queue of lists still to be heard. Add, Finish and Look change one client's own
// list and write it, Hear takes in one push, and Settle lets everything arrive. The clock stands
// still unless a test moves now.
struct Singers {
    struct Client {
        std::string id;
        SongList list;
        std::deque<SongList::Songs> pushes; // on their way
        bool isHere = true;
    };
    std::deque<Client> clients;
    SongList::Songs room;
    std::vector<std::string> sung;
    double now = 0;

    explicit Singers(const std::vector<std::string>& ids) {
        // The lists keep these functions and ask them later, so the Singers object must not be
        // copied or moved: they would still look at the old one.
        auto isHere = [this](const std::string& other) {
            return std::ranges::any_of(
                clients, [&](const Client& one) { return one.id == other && one.isHere; });
        };
        for (const std::string& id : ids)
            clients.push_back(
                {id, SongList({[id] { return id; }, isHere, [this] { return now; }}), {}});
    }
    // The id must be one given to the constructor, since a miss isn't caught.
    Client& Who(const std::string& id) { return *std::ranges::find(clients, id, &Client::id); }

    // The whole list replaces the room's, nothing is merged. The writer gets no push, and those
    // who are away miss it for good.
    void Write(Client& writer) {
        room = writer.list.All();
        for (Client& other : clients)
            if (&other != &writer && other.isHere)
                other.pushes.push_back(room);
    }
    // Writes and looks without hearing the waiting pushes first, which is how two clients can act
    // on different lists.
    void Add(const std::string& id, const std::string& name) {
        Song song;
        song.UserId = id;
        song.SongID = name;
        Who(id).list.Add(song);
        Write(Who(id));
        Look(Who(id));
    }
    void Look(Client& client) { // what a client does when nobody sings
        // Those who left are dropped before the turn is asked for, as their songs may stand in
        // front.
        client.list.DropAbsent();
        if (client.list.IsMyTurn()) {
            client.list.Begin();
            Write(client);
        }
    }
    // Needs a waiting push. If TakeOver returns true, the client's own list goes back to the room,
    // which puts new pushes on their way.
    void Hear(Client& client) {
        auto list = client.pushes.front();
        client.pushes.pop_front();
        if (client.list.TakeOver(list, SongList::From::Others))
            Write(client);
    }
    void Finish(Client& client) {
        // The name is noted before DropFirst removes the song. The client must be singing, or Sung
        // gives nothing to read.
        sung.push_back(client.list.Sung()->SongID);
        client.list.DropFirst();
        Write(client);
    }
    void Settle() { // all that is on its way arrives, and who is next begins
        // Hearing can cause new pushes, also for clients already served in this round, so it goes
        // on for a fixed hundred rounds. Nobody looks whether it is their turn while any client
        // present still has news waiting.
        for (int round = 0; round < 100; ++round) {
            for (Client& client : clients)
                while (client.isHere && !client.pushes.empty())
                    Hear(client);
            if (std::ranges::all_of(
                    clients, [](const Client& one) { return !one.isHere || one.pushes.empty(); }))
                for (Client& client : clients)
                    if (client.isHere)
                        Look(client);
        }
    }
    std::vector<std::string> AtIt() {
        std::vector<std::string> ids;
        for (const Client& client : clients)
            if (client.isHere && client.list.Sung())
                ids.push_back(client.id);
        return ids;
    }
    std::string Names(const std::string& id) {
        std::string names;
        for (const Song& song : Who(id).list.All())
            names += song.SongID + " ";
        return names;
    }
};

} // namespace

TEST(SongListTest, TwoWhoAddAtTheSameMomentBothSing) {
    Singers singers({"1", "2"});
    singers.Add("2", "b");
    singers.Add("1", "a"); // neither singer has heard of the other
    // Until now each has only their own song in the list. Afterwards "1" sings first, although "2"
    // was the first to add.
    singers.Settle();
    EXPECT_EQ(singers.AtIt(), std::vector<std::string>{"1"});
    EXPECT_EQ(singers.Names("1"), "a b ");
    EXPECT_EQ(singers.Names("2"), "a b ");
    singers.Finish(singers.Who("1"));
    singers.Settle();
    EXPECT_EQ(singers.AtIt(), std::vector<std::string>{"2"});
}

TEST(SongListTest, OthersSkipASongAndItStaysAway) {
    Singers singers({"1", "2"});
    singers.Add("1", "a");
    singers.Settle();
    // The same singer adds the same song, but at another time.
    singers.now += 3;
    singers.Add("1", "a"); // once more, please
    singers.Settle();
    singers.Who("2").list.DropFirst();
    singers.Write(singers.Who("2"));
    // One push is heard without settling, to see the moment in between: the skipped song has
    // stopped, and the second "a" is in the list but not begun.
    singers.Hear(singers.Who("1"));
    EXPECT_FALSE(singers.Who("1").list.Sung());
    EXPECT_EQ(singers.Names("1"), "a ");
    singers.Settle();
    EXPECT_TRUE(singers.Who("1").list.Sung()) << "the second time";
}

TEST(SongListTest, WhoHasLeftIsPassedOver) {
    Singers singers({"1", "2", "3"});
    for (const char* id : {"1", "2", "3"}) {
        singers.Add(id, std::string("of ") + id);
        singers.Settle();
    }
    // The one who sings and the next in line leave together, so both have to be passed over.
    singers.Who("1").isHere = singers.Who("2").isHere = false;
    singers.Settle();
    EXPECT_EQ(singers.AtIt(), std::vector<std::string>{"3"});
    EXPECT_EQ(singers.Names("3"), "of 3 ");
}

// Who had lost their link comes back to another singer, and waits.
TEST(SongListTest, NobodyIsInterruptedByWhoComesBack) {
    Singers singers({"1", "2"});
    singers.Add("1", "a");
    singers.Settle();
    singers.Add("2", "b");
    singers.Settle();
    auto& lost = singers.Who("1");
    lost.isHere = false;
    // With "1" away, the turn goes to "2".
    singers.Settle();
    singers.Add("2", "c");
    lost.isHere = true;
    // Pushes from before are lost with the link; the room's list is taken over instead, marked as
    // a return.
    lost.pushes.clear();
    lost.list.TakeOver(singers.room, SongList::From::Return);
    // The returning client writes in any case, and even that must not disturb the one who sings.
    singers.Write(lost);
    singers.Settle();
    EXPECT_EQ(singers.AtIt(), std::vector<std::string>{"2"});
}

// Whatever they do and however late they hear of each other: every song is sung, none twice, and never two at a time once
// the news has come round.
TEST(SongListTest, EverySongIsSungOnce) {
    for (unsigned seed = 0; seed < 50; ++seed) {
        Singers singers({"1", "2", "3"});
        // The seeds are fixed and the numbers taken directly from the generator, so a seed that
        // fails can be run again with the same steps.
        std::mt19937 chance(seed);
        std::vector<std::string> added;
        for (int step = 0; step < 60; ++step) {
            auto& client = singers.clients[chance() % 3];
            // Two of the four values lead to the default, so hearing a push is tried as often as
            // the other two together.
            switch (chance() % 4) {
            case 0:
                if (added.size() < 12) {
                    // Each song is named by its number, so one that is sung twice or not at all
                    // shows in the comparison.
                    added.push_back(std::to_string(added.size()));
                    singers.Add(client.id, added.back());
                }
                break;
            case 1:
                singers.Settle();
                if (client.list.Sung())
                    singers.Finish(client);
                break;
            default:
                if (!client.pushes.empty())
                    singers.Hear(client);
            }
        }
        // Each round finishes one song at most, so there are as many rounds as songs and one more,
        // enough even if none has been sung yet.
        for (std::size_t i = 0; i <= added.size(); ++i) {
            singers.Settle();
            auto now = singers.AtIt();
            ASSERT_LE(now.size(), 1u) << "seed " << seed;
            if (!now.empty())
                singers.Finish(singers.Who(now.front()));
        }
        // Who sings when is left open; only the sets of songs are compared, hence both are sorted.
        std::ranges::sort(singers.sung);
        std::ranges::sort(added);
        ASSERT_EQ(singers.sung, added) << "seed " << seed;
    }
}
