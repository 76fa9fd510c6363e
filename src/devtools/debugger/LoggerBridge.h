// LoggerBridge: lets clips, timelines and the host write to the log.
#pragma once

class LoggerBridge final : public Behaviour {
    DESCRIBED(LoggerBridge)
    void doLog(const std::string& msg) { Log::Info(msg); }
};
