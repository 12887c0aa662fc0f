#pragma once

#include <cstddef>
#include <vector>

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Lifetime.h"

namespace zevrin {

/// The part of ListenerList that does not depend on the listener's type.
class ListenerListBase {
public:
    ListenerListBase() = default;
    ListenerListBase(const ListenerListBase&) = delete;
    ListenerListBase& operator=(const ListenerListBase&) = delete;
    ~ListenerListBase();

    size_t Count() const;
    void Clear();

protected:
    /// One notification in progress. It visits only listeners that were in the list at its start and have not been
    /// removed since.
    class Notification {
    public:
        Notification(ListenerListBase& list, bool lastFirst);
        ~Notification();
        void* Next();

    private:
        friend class ListenerListBase;
        ListenerListBase* list;  // null once a listener has destroyed the list
        Notification* outer;
        size_t count;
        size_t visited = 0;
        bool lastFirst;
    };

    bool Add(void* listener, const Tracked* owner);
    bool Remove(const void* listener);
    bool Contains(const void* listener) const;

private:
    struct Entry {
        void* listener = nullptr;
        Ref<const Tracked> owner;

        void* Get() const { return owner ? listener : nullptr; }
    };

    void Compact();

    std::vector<Entry> entries;
    Notification* notification = nullptr;
};

/// The list behind every Add…Listener function. A listener implements the interface T and derives from Tracked, so a
/// destroyed listener leaves the list by itself. During a notification, a listener may add others (called from the next
/// notification on), remove others (no longer called), or destroy the list. If a listener throws an exception, the list
/// logs it and calls the next listener.
template <class T>
class ListenerList : public ListenerListBase {
public:
    /// Returns false when the listener is null or already in the list.
    bool Add(T* listener) { return ListenerListBase::Add(listener, dynamic_cast<const Tracked*>(listener)); }
    bool Remove(const T* listener) { return ListenerListBase::Remove(listener); }
    bool Contains(const T* listener) const { return ListenerListBase::Contains(listener); }

    /// Calls a method of each listener, the newest first: Notify(&ItemListener::OnItemChanged, slot).
    template <class Method, class... Args>
    void Notify(Method method, Args&&... args) {
        Visit(true, [&](T& listener) { return (listener.*method)(args...), false; });
    }

    /// Calls a method of each listener, the oldest first.
    template <class Method, class... Args>
    void NotifyInOrder(Method method, Args&&... args) {
        Visit(false, [&](T& listener) { return (listener.*method)(args...), false; });
    }

    /// Calls `takes` for each listener, the newest first, until it returns true.
    template <class Takes>
    bool NotifyUntil(Takes takes) {
        return Visit(true, takes);
    }

private:
    template <class Takes>
    bool Visit(bool lastFirst, Takes takes) {
        bool taken = false;
        for (Notification notification(*this, lastFirst); void* next = taken ? nullptr : notification.Next();) {
            T& listener = *static_cast<T*>(next);
            Guarded(typeid(listener), [&] { taken = takes(listener); });
        }
        return taken;
    }
};

}  // namespace zevrin
