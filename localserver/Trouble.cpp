/*
 * Keeps the troubles by path, in a map behind one lock. Make puts one in, or takes it out when the
 * form asks for nothing that goes wrong. Meets hands a copy to whoever asks for that path, and
 * counts as it goes.
 */
#include "localserver/Trouble.h"

static std::map<std::string, Trouble> troubles;
static std::mutex lock; // requests come on threads of their own

void Trouble::Make(const std::string& path, const std::map<std::string, std::string>& form) {
    auto field = [&](const char* name) {
        auto found = form.find(name);
        return found == form.end() ? std::string() : found->second;
    };
    Trouble trouble{.refuse = field("refuse"),
                    .message = field("message"),
                    .delay = engine::ToDouble(field("delay")),
                    .late = engine::ToDouble(field("late")),
                    .breaks = !field("break").empty(),
                    .loses = !field("lose").empty(),
                    .damages = !field("damage").empty(),
                    .rate = engine::ToInt(field("rate")),
                    .times = engine::ToInt(field("times")),
                    .every = engine::ToInt(field("every"))};
    std::lock_guard held(lock);
    // A message, times or every alone make no trouble, so a form with just these clears the path.
    if (!trouble.refuse.empty() || trouble.delay > 0 || trouble.late > 0 || trouble.breaks ||
        trouble.loses || trouble.damages || trouble.rate > 0)
        troubles[path] = trouble;
    else
        troubles.erase(path);
}

double Trouble::TakeOutage() { return Meets("server").delay; }

Trouble Trouble::Meets(const std::string& path) {
    std::lock_guard held(lock);
    auto found = troubles.find(path);
    if (found == troubles.end())
        return {};
    // With every at 3, met goes to 1 and 2 without trouble and the third meets it; at 0 each one
    // does.
    if (++found->second.met < found->second.every)
        return {};
    found->second.met = 0;
    // Copied first, as the erase below ends what found points to. Those let through above don't
    // use up times.
    Trouble trouble = found->second;
    if (found->second.times > 0 && --found->second.times == 0)
        troubles.erase(found);
    return trouble;
}
