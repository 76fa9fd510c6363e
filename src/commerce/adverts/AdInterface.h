// AdInterface: one kind of advertisement, as some service has it.
#pragma once

class AdInterface : public Record {
public:
    virtual void InitAd(const std::string&) {} // the service's id of it; loads the first one
    virtual void LoadAd() {}
    virtual bool IsReady() const { return true; }
    // See AdController. One at a time: whoever asked before and still waits hears `fail`.
    virtual void ShowAd(const std::string& sceneId, const Callback<>& show, const Callback<>& fail,
                        const Callback<bool>& close, const Callback<>& loadFail) = 0;
    virtual void ExitAd() {} // whoever waits for a clip hears `fail`; one that plays still pays
};
