#pragma once

#include <cstddef>
#include <vector>

namespace zevrin {

/// Owns every single instance of one client. Making a runtime makes it the current one of its thread; destroying it
/// destroys its instances, the last completed first, and makes the previous runtime current again.
class Runtime {
public:
    /// Makes a runtime current for a while, so that one thread can drive several clients in turn.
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

    /// Throws when this thread has no runtime.
    static Runtime& Current() {
        if (!current) ThrowNoRuntime();
        return *current;
    }
    static Runtime* TryCurrent() { return current; }
    void MakeCurrent() { current = this; }

    /// The instance of T, made on first use.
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

    /// Destroys the instance of T; the next Get makes a new one.
    template <class T>
    void Remove() {
        Destroy(SlotOf<T>());
    }

    /// Runs `stop` before any instance is destroyed, the last added first. The scene ends this way, so that its
    /// components still find every service while they shut down.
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

/// Base of a class with one instance in each runtime. T needs a public default constructor.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    static T& Instance() { return Runtime::Current().Get<T>(); }

    /// The instance if it exists. Destructors use this: they must not bring a service back.
    static T* TryInstance() {
        const Runtime* runtime = Runtime::TryCurrent();
        return runtime ? runtime->Find<T>() : nullptr;
    }

protected:
    Singleton() = default;
};

}  // namespace zevrin
