/*
 * Flattens orders, roles and shared content into positional arguments and hands them to the host
 * by method name, through the one TolvaSupportAndroid. Numbers and flags become text on the way.
 * Nothing of a call is kept here except the log: lines gather in logQueue until one arrives that
 * isn't "info", and then the whole queue goes in a single call.
 */
#include "platform/TolvaSdkNative.h"

#include "platform/SharedContent.h"
#include "platform/TolvaSupportAndroid.h"

namespace tolvasdk {

DESCRIBE(TolvaSdkNative, Object)

static Ref<TolvaSupportAndroid> Host() { return TolvaSupportAndroid::getInstance(); }

Ref<TolvaSdkNative> TolvaSdkNative::getInstance() {
    static Ref<TolvaSdkNative> instance;
    if (!instance)
        instance = Create<TolvaSdkNative>();
    return instance;
}

void TolvaSdkNative::pay(const Shared<OrderInfo>& order, const Shared<RoleInfo>& role) {
    if (!order)
        return Log::Error("call pay error, orderInfo is null");
    // The host gets these by position, so their order is part of the agreement with requestPay:
    // moving or dropping one shifts the values after it.
    Host()->Call("requestPay", order->itemId, order->itemName, order->itemDesc, order->cpOrderId,
                 order->callbackUrl, order->currency, ToText(order->coin), ToText(order->money),
                 ToText(order->num), order->extra, ToText(order->isTest), role->serverId,
                 role->serverName, role->roleId, role->roleName, role->roleLevel, role->vipLevel,
                 role->roleBalance, role->partyName);
}

void TolvaSdkNative::updateRoleInfoWith(const Shared<RoleInfo>& role, int tp) {
    if (!role)
        return Log::Error("updateRoleInfo is error, roleInfo is null");
    auto text = [](const std::string& value) { return value; }; // what is unset goes as ""
    Host()->Call("requestUpdateRole", text(role->serverId), text(role->serverName),
                 text(role->roleId), text(role->roleName), text(role->roleLevel),
                 text(role->vipLevel), text(role->roleBalance), text(role->roleGender),
                 text(role->rolePower), text(role->partyId), text(role->partyName),
                 text(role->professionId), text(role->profession), text(role->partyRoleId),
                 text(role->partyRoleName), text(role->friendlist), text(role->appServerId),
                 text(role->roleCreateTime), ToText(tp));
    Log::Warning("updateRoleInfo executed");
}

void TolvaSdkNative::shared(const Shared<SharedContent>& content) {
    const std::string& text = content->getText();
    // A type reads only the part of the content that belongs to it, and of a list of pictures only
    // the first entry goes. A type without a case here sends nothing.
    switch (content->getSharedType()) {
    case SharedContent::SHARED_APP: Host()->Call("sharedApp"); break;
    case SharedContent::SHARED_LINK:
        Host()->Call("sharedLink", text, content->getLinkContent()->getUrl());
        break;
    case SharedContent::SHARED_PICTURE_PATH:
        Host()->Call("sharedPictureLocal", text, content->getPictureLocalList()[0]->getPath());
        break;
    case SharedContent::SHARED_PICTURE_URL:
        Host()->Call("sharedPictureUrl", text, content->getPictureUrlList()[0]->getUrl());
        break;
    case SharedContent::SHARED_VIDEO:
        // The description comes before the text here, while the link and the pictures send the
        // text first.
        Host()->Call("sharedVideo", content->getVideoContent()->getDescription(), text,
                     content->getVideoContent()->getVideoPath());
        break;
    }
}

void TolvaSdkNative::logReport(const std::string& level, const std::string& message) {
    // Queued before the level is looked at, so the line that sets off the sending goes along as
    // the last one: 30 waiting "info" lines and one "error" make a batch of 31.
    logQueue.push_back({level, message});
    if (level == "info") {
        // The 31st "info" line in a row pushes out the oldest.
        if (logQueue.size() > QUEUE_SIZE)
            logQueue.pop_front();
        return;
    }
    Json lines = Json::Array();
    for (const LogMessage& line : logQueue)
        lines.Append(Json::Object({{"log_level", line.level}, {"log_message", line.message}}));
    logQueue.clear();
    Host()->Call("logMulti", lines.Write());
}

std::string TolvaSdkNative::getQXPresetProperties() {
    return Host()->Call("getQXPresetProperties").AsText();
}

} // namespace tolvasdk
