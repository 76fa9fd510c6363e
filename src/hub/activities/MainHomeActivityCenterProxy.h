// MainHomeActivityCenterProxy: the list of what goes on now, asked for once, and again after a time without a link or when
// something in it has ended.
#pragma once

class MainHomeActivitySub;
enum class Asking;

class MainHomeActivityCenterProxy {
public:
    using Activities = List<Shared<MainHomeActivitySub>>;
    static constexpr const char* activityList = "activity/activityList";

    static void GetActivityList(const Callback<Activities>& callback, Asking how);

    static PerWorld<Activities> sublist; // unset until it has come
};
