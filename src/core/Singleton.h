// The bases that give a class its single instance. They differ in where the instance comes from:
//
//   Singleton<T>          behaviour; GetInstance makes it, under the shared node "_SingletonNode"
//   BaseManager<T>        behaviour; GetInstance makes it, on a top node of its own
//   brask::MonoSingleton  behaviour; a scene or code puts it somewhere, Instance only finds it
//   SingleModel<T>        behaviour; registers itself, Instance makes it when there is none
//   CSingletion<T>, SingletonClass<T>, SingleClass<T>   no behaviour; made on first access
//
// Write `class RoomSync : public Singleton<RoomSync>` and call `RoomSync::GetInstance()->Join()`.
#pragma once

// Keeps the nodes of the Singleton<T> services together.
class SingletonNode {
public:
    static void SetParent(const Ref<Node>& node);

private:
    static Ref<Node> _SingletonNode;
};

// Overriding Created or Destroyed? Call the base's too.
template <class T>
class Singleton : public Behaviour {
public:
    static Ref<T> GetInstance() {
        if (!_container) {
            _container = Create<Node>();
            SingletonNode::SetParent(_container);
        }
        if (!_instance) {
            _instance = _container->template Get<T>();
            if (!_instance) {
                _container->SetName(std::string(T::StaticType().ShortName()));
                _instance = _container->template Add<T>();
            }
        }
        return _instance;
    }

    virtual void Setup() {}

    void Created() override {
        ThisNode().Persist();
        if (!_container)
            _container = &ThisNode();
    }
    void Destroyed() override {
        _container = nullptr;
        _instance = nullptr;
    }

private:
    static inline Ref<Node> _container;
    static inline Ref<T> _instance;
};

template <class T>
class BaseManager : public Behaviour {
public:
    static Ref<T> GetInstance() {
        if (!_container)
            _container = Create<Node>();
        if (!_instance) {
            _container->SetName(std::string(T::StaticType().ShortName()));
            _instance = _container->template Add<T>();
        }
        return _instance;
    }

    virtual void Setup() {}

    void Created() override { ThisNode().Persist(); }

private:
    static inline Ref<Node> _container;
    static inline Ref<T> _instance;
};

namespace brask {

// A second copy destroys itself with its node, before any of its hooks run.
template <class T>
class MonoSingleton : public Behaviour {
public:
    static Ref<T> Instance() { return _instance; }

    virtual void InitOnAwake() {}
    virtual void InitOnStart() {}
    virtual void ReleaseOnDestroy() {}

    void Created() final {
        if (_instance) {
            isSpare_ = true;
            DestroyNow(&ThisNode());
            return;
        }
        _instance = static_cast<T*>(this);
        InitOnAwake();
    }
    void FirstRun() final { InitOnStart(); }
    void Destroyed() final {
        if (isSpare_)
            return;
        if (_instance == this)
            _instance = nullptr;
        ReleaseOnDestroy();
    }

private:
    bool isSpare_ = false;
    static inline Ref<T> _instance;
};

} // namespace brask

namespace AnimatorEditor {

// The one created last is the instance.
template <class T>
class SingleModel : public Behaviour {
public:
    static Ref<T> Instance() {
        if (!_instance) {
            auto node = Create<Node>(std::string(T::StaticType().Name()));
            _instance = node->template Add<T>();
            node->Persist();
        }
        return _instance;
    }

    void Created() override { _instance = static_cast<T*>(this); }

private:
    static inline Ref<T> _instance;
};

template <class T>
class SingleClass : public Object {
public:
    static Ref<T> Instance() {
        if (!_instance)
            _instance = Create<T>();
        return _instance;
    }

private:
    static inline Ref<T> _instance;
};

} // namespace AnimatorEditor

template <class T>
class CSingletion : public Object {
public:
    static Ref<T> Instance() {
        if (!instance)
            instance = Create<T>();
        return instance;
    }

    // The next access makes a new one.
    virtual void Destory() {
        Destroy(instance);
        instance = nullptr;
    }

private:
    static inline Ref<T> instance;
};

template <class T>
class SingletonClass : public Object {
public:
    static Ref<T> GetInstance() {
        if (!_instance)
            _instance = Create<T>();
        return _instance;
    }

private:
    static inline Ref<T> _instance;
};
