#pragma once

#include <cstddef>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"

namespace zevrin {

/// The untyped half of ListenerList.
class ListenerListBase {
public:
    ListenerListBase() = default;
    ListenerListBase(const ListenerListBase&) = delete;
    ListenerListBase& operator=(const ListenerListBase&) = delete;
    ~ListenerListBase();

    size_t Count() const;
    void Clear();

protected:
    /// One notification in progress. It visits the listeners that were there when it began and still are.
    class Walk {
    public:
        Walk(ListenerListBase& list, bool lastFirst);
        ~Walk();
        void* Next();

    private:
        friend class ListenerListBase;
        ListenerListBase* list;  // null once a listener has destroyed the list
        Walk* outer;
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
    Walk* walk = nullptr;
};

/// The list behind every Add…Listener. A listener implements the interface T and is also Tracked, so the list forgets
/// it when it dies. During a notification listeners may be added (they hear the next one) or removed (they hear no
/// more), and the list itself may be destroyed.
template <class T>
class ListenerList : public ListenerListBase {
public:
    /// False when the listener is null or already there.
    bool Add(T* listener) { return ListenerListBase::Add(listener, dynamic_cast<const Tracked*>(listener)); }
    bool Remove(const T* listener) { return ListenerListBase::Remove(listener); }
    bool Contains(const T* listener) const { return ListenerListBase::Contains(listener); }

    /// From the last registered to the first: Notify(&ItemListener::OnItemChanged, slot).
    template <class Method, class... Args>
    void Notify(Method method, Args&&... args) {
        for (Walk walk(*this, true); void* listener = walk.Next();) (static_cast<T*>(listener)->*method)(args...);
    }

    /// From the first registered to the last.
    template <class Method, class... Args>
    void NotifyInOrder(Method method, Args&&... args) {
        for (Walk walk(*this, false); void* listener = walk.Next();) (static_cast<T*>(listener)->*method)(args...);
    }

    /// Asks from the last registered to the first until `takes(listener)` is true.
    template <class Takes>
    bool Offer(Takes takes) {
        for (Walk walk(*this, true); void* listener = walk.Next();) {
            if (takes(*static_cast<T*>(listener))) return true;
        }
        return false;
    }
};

}  // namespace zevrin
