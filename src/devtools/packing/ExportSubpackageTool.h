// ExportSubpackageTool: for developers. Downloads everything that scenes are made of, into a folder for each,
// so that it can be delivered with the app. Put it on a node while somebody is signed in.
//
//   tool->StartDownloadScene(CfgManager::Instance()->dic_vantor_google_package, {}, {this, &Tools::OnDone});
#pragma once

#include <set>

struct CFG_Vantor_Google_Package;

class ExportSubpackageTool : public Behaviour {
    DESCRIBED(ExportSubpackageTool)

    using Package = Shared<CFG_Vantor_Google_Package>;
    // Those of the type "1", by the scenes' ids. `updateAction` hears of each scene that is done: its
    // number, how many there are, its id. What can't be had is logged and left out.
    void StartDownloadScene(const Map<std::string, Package>& scenes,
                            const Callback<int, int, std::string>& updateAction,
                            const Callback<>& completeAction);

protected:
    virtual std::string Root() const; // the folder of all scenes, which is emptied first
    virtual std::string NameOf(const Package& package) const;
    virtual void Finish(const std::string& /*folder*/) {}

private:
    Routine Export(Map<std::string, Package> scenes, Callback<int, int, std::string> updateAction,
                   Callback<> completeAction);
    Routine DownloadScene(std::string id, Package package, std::string folder);
    // With all that it needs. Those without a manifest may have another name.
    Routine DownloadBundle(std::string name, std::string withoutManifest, std::string folder);
    Routine Download(std::string address, std::string path);

    std::set<std::string> downloadedlist; // of this scene
};
