// TestLoad: loads bundles of the content server, and puts the robot that one of them has into the scene.
#pragma once

class ABLoader;
class AssetBundle;

class TestLoad final : public Behaviour {
    DESCRIBED(TestLoad)

    List<Text> ResList; // their names

protected:
    void Created() override { DownloadRes(); }

private:
    void DownloadRes();
    void LoadResComplete(const std::string& name, const Ref<AssetBundle>& bundle);

    std::vector<Shared<ABLoader>> mLoaders;
};
