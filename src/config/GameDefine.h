// GameDefine: process-wide settings, versions and paths.
#pragma once

class GameDefine {
public:
    static inline std::string TargetAppVersion; // the current version, as the launch gateway names it
    static inline bool closeStartDialog = false; // the host's start dialog is closed by us
};
