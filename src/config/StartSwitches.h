// StartSwitches: what the start scene switches on or off for the whole run. The boot object brings them along; without
// one, as in most tests, all are off.
#pragma once

struct StartSwitches {
    bool IsDeleteAllKey = false;  // wipes the stored preferences at every start; not when official
    bool IsOpenGuide = false;     // the newbie guide is on
    bool IsUseNewGuide = false;   // the world guide instead of the older one in rooms
    bool IsOfficialLogin = false; // store build: everything about accounts goes through the SDK
    bool IsLocalServerOpen = false; // rooms are on the local development server
    bool mShouldCreateRole = false; // creates a character even for an account that has one
    bool IsUserAd = false;          // rewarded ads

    static const StartSwitches& Now() { return *now_; }

protected:
    void Rule() { now_ = this; }
    static void Reset() { now_ = &off_; }

private:
    static const StartSwitches off_;
    static const StartSwitches* now_;
};
