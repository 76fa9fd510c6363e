// Whereabouts: where the user is, unless that is the hub: a room, a home, the hall of shows, an editor. Its area's
// Classes.cpp says where to find it; nobody else has to know of it.
//
//   Whereabouts::Register([]() -> Ref<Whereabouts> { return BuildingManager::Current(); });
//   Whereabouts::LeaveFirst([room] { Enter(room); });
#pragma once

class Whereabouts {
public:
    using Finder = Ref<Whereabouts> (*)(); // none: the user isn't there
    static void Register(Finder finder);
    static Ref<Whereabouts> Current(); // what was registered last lies on top; none: the hub
    static bool IsOnly(const Whereabouts& place); // with nothing over it that would be lost
    static bool IsNowhere(); // the user is in the hub, with nothing over it that would be lost

    // Asks wherever something would be lost. Whoever stays hears no more of it, and has lost nothing.
    static void AskFirst(const Callback<>& then);
    // The same, and then leaves everything. `but` is asked, too, and stays.
    static void LeaveFirst(const Callback<>& then, const Whereabouts* but = nullptr);
    static void LeaveAll(const Callback<>& then,
                         const Whereabouts* but = nullptr); // who has been asked

    virtual ~Whereabouts() = default;
    // A place where something may be lost asks before.
    virtual void Ask(const Callback<>& agreed) { agreed(); }
    // Without a question. Its finder reads none before `left` is called.
    virtual void Leave(const Callback<>& left) = 0;
    // False: a page over a place, with something to lose.
    virtual bool IsPlace() const { return true; }
};
