#pragma once

#include <cstddef>
#include <vector>

namespace zevrin {

/// Owns all singletons of one client. A new runtime becomes the current one of its thread. Its destructor destroys the
/// singletons, the newest first, and makes the previous runtime current again.
class Runtime {
public:
    /// Makes a runtime current while the Scope exists, so that one thread can run several clients in turn.
    class Scope {
    public:
        explicit Scope(Runtime& runtime);
        ~Scope();
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        Runtime* previous;
    };

    Runtime();
    ~Runtime();
    Runtime(const Runtime&) = delete;
    Runtime& operator=(const Runtime&) = delete;

    static Runtime& Current() {
        if (!current) ThrowNoRuntime();
        return *current;
    }
    static Runtime* TryCurrent() { return current; }
    void MakeCurrent() { current = this; }

    /// The instance of T. The first call creates it.
    template <class T>
    T& Get() {
        if (T* existing = Find<T>()) return *existing;
        T* made = new T();
        Adopt(SlotOf<T>(), made, [](void* instance) { delete static_cast<T*>(instance); });
        return *made;
    }

    template <class T>
    T* Find() const {
        const size_t slot = SlotOf<T>();
        return slot < slots.size() ? static_cast<T*>(slots[slot]) : nullptr;
    }

    /// Destroys the instance of T. The next Get creates a new one.
    template <class T>
    void Remove() {
        Destroy(SlotOf<T>());
    }

    /// Adds a function that runs before the singletons are destroyed, the last added first. The scene is shut down this
    /// way, because its components still need the singletons.
    void BeforeShutdown(void (*stop)()) { shutdownSteps.push_back(stop); }

private:
    struct Owned {
        size_t slot;
        void (*destroy)(void*);
    };

    template <class T>
    static size_t SlotOf() {
        static const size_t slot = NextSlot();
        return slot;
    }
    static size_t NextSlot();
    [[noreturn]] static void ThrowNoRuntime();
    void Adopt(size_t slot, void* instance, void (*destroy)(void*));
    void Destroy(size_t slot);

    static constinit thread_local Runtime* current;

    Runtime* previous;
    std::vector<void*> slots;
    std::vector<Owned> owned;
    std::vector<void (*)()> shutdownSteps;
};

/// Base of a class that has one instance in each runtime. T needs a public default constructor.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    static T& Instance() { return Runtime::Current().Get<T>(); }

    /// Null when there is no instance. Destructors use this because they must not recreate a service.
    static T* TryInstance() {
        const Runtime* runtime = Runtime::TryCurrent();
        return runtime ? runtime->Find<T>() : nullptr;
    }

protected:
    Singleton() = default;
};

}  // namespace zevrin
