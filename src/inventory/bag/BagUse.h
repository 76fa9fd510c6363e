// BagUse: what things from the bag are for. A tap uses one, or puts it away when it is in use. First the bag closes, so
// that whatever it is begins in the room.
#pragma once

class BagList;

class BagUse {
public:
    static bool IsInUse(const BagList& thing);
    static bool IsForSomething(const BagList& thing); // others are only to have
    static bool IsPresent(const BagList& thing);      // the server opens them, also several at once
    static void Tap(const Shared<BagList>& thing);
    // Also for who has just got one.
    static void CallPet(const std::string& petId);
    static void TakeTool(const std::string& itemId, const std::string& bagId);
    static void TakeRod(const std::string& itemId, const std::string& bagId = "");
};
