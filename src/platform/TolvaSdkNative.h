// TolvaSdkNative: what has to be prepared before the publisher's platform is called: orders, roles,
// shared things and the log.
#pragma once

#include "platform/PlatformRecords.h"

#include <deque>

class SharedContent;

namespace tolvasdk {

class TolvaSdkNative final : public Object {
    DESCRIBED(TolvaSdkNative)

    static Ref<TolvaSdkNative> getInstance();

    void pay(const Shared<OrderInfo>& orderInfo, const Shared<RoleInfo>& roleInfo);
    // 1 a new role, 2 it enters the world, 3 it has changed.
    void updateRoleInfoWith(const Shared<RoleInfo>& roleInfo, int tp);
    void shared(const Shared<SharedContent>& content);
    // "info" lines wait, the last 30 of them, and go with the next of another level.
    void logReport(const std::string& level, const std::string& message);
    std::string getQXPresetProperties(); // JSON

private:
    static constexpr int QUEUE_SIZE = 30;
    struct LogMessage {
        std::string level, message;
    };
    std::deque<LogMessage> logQueue;
};

} // namespace tolvasdk
