// FPSRoleController: holds the spine of an avatar's template as one does who aims. Beside each bone there is a node with
// that pose, "Spine_01_FSPFollow"; a template may bring its own.
#pragma once

class FPSRoleTrans final : public Record {
    DESCRIBED(FPSRoleTrans)
    enum Sync { Position = 1, Rotation = 2, Both = 3 };
    FPSRoleTrans() = default;
    FPSRoleTrans(int type, Vector3 pos, Vector3 rot, const Ref<Node>& bodyPoint);
    void Apply() const;

private:
    int mSyncType = Both;
    Ref<Node> mBodyPoint, mBodyPointFollow;
};

class FPSRoleController final : public Behaviour {
    DESCRIBED(FPSRoleController)
protected:
    void FirstRun() override;
    void LateFrame() override;

private:
    void SetFPSRoleTrans(int type, Vector3 pos, Vector3 rot, const std::string& name);
    List<Shared<FPSRoleTrans>> mAllFPSRoleTrans;
};

// PFSShoot: puts a bone where another node is.
class PFSShoot final : public Behaviour {
    DESCRIBED(PFSShoot)
    Ref<Node> mDong, mSpine_01;

protected:
    void LateFrame() override;
};
