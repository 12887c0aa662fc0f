#pragma once

#include <map>
#include <memory>
#include <typeindex>

namespace sandbox {

/// Lets each area keep a record of its own on a session or a role, without a class that lists them all.
class States {
public:
    /// Made on first use.
    template <class T>
    T& State() {
        std::shared_ptr<void>& state = states[typeid(T)];
        if (!state) state = std::make_shared<T>();
        return *static_cast<T*>(state.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> states;
};

}  // namespace sandbox
