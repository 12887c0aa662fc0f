#include <lua.h>

#include "Zevrin.CoreModule/Format.h"
#include "engine/script/LuaState.h"

namespace engine {
namespace {

/// Runs `body` with the table or function as the only value on the stack. Does nothing for an empty reference.
template <class F>
void With(const ScriptRef& ref, F body) {
    if (!ref) return;
    const std::shared_ptr<LuaState> state = ref.GetSlot()->state.lock();
    state->Protect([&](lua_State* lua) {
        state->Push(ref);
        body(*state, lua);
    });
}

void RequireTable(lua_State* lua) {
    if (!lua_istable(lua, 1)) throw ScriptError("expected a table, got a function");
}

void PushField(lua_State* lua, std::string_view name) {
    lua_pushlstring(lua, name.data(), name.size());
    lua_gettable(lua, 1);
}

}  // namespace

ScriptRef::operator bool() const {
    return slot && !slot->state.expired();
}

bool ScriptRef::operator==(const ScriptRef& other) const {
    return (slot ? slot->identity : nullptr) == (other.slot ? other.slot->identity : nullptr);
}

ScriptValue ScriptRef::Call(ScriptArgs args) const {
    ScriptValue result;
    With(*this, [&](LuaState& state, lua_State* lua) {
        for (const ScriptValue& arg : args) state.Push(arg);
        lua_call(lua, int(args.size()), 1);
        result = state.Read(-1);
    });
    return result;
}

ScriptValue ScriptRef::Field(std::string_view name) const {
    ScriptValue result;
    With(*this, [&](LuaState& state, lua_State* lua) {
        PushField(lua, name);
        result = state.Read(-1);
    });
    return result;
}

ScriptRef ScriptRef::Function(std::string_view name, size_t parameterCount) const {
    ScriptRef result;
    With(*this, [&](LuaState& state, lua_State* lua) {
        PushField(lua, name);
        if (!lua_isfunction(lua, -1)) return;
        lua_Debug info;
        lua_pushvalue(lua, -1);
        lua_getinfo(lua, ">Su", &info);
        const bool fits = info.isvararg ? info.nparams <= parameterCount : info.nparams == parameterCount;
        if (fits) {
            result = state.Read(-1).AsRef();
        } else {
            state.WarnOnce(Format("{0}:{1}: {2} is not called, because its number of parameters is {3} instead of {4}",
                                  info.short_src, info.linedefined, name, int{info.nparams}, parameterCount));
        }
    });
    return result;
}

ScriptEntries ScriptRef::Entries() const {
    ScriptEntries entries;
    With(*this, [&](LuaState& state, lua_State* lua) {
        RequireTable(lua);
        for (lua_pushnil(lua); lua_next(lua, 1); lua_pop(lua, 1)) entries.emplace_back(state.Read(-2), state.Read(-1));
    });
    return entries;
}

std::vector<ScriptValue> ScriptRef::Elements() const {
    std::vector<ScriptValue> elements;
    With(*this, [&](LuaState& state, lua_State* lua) {
        RequireTable(lua);
        for (lua_Integer i = 1; lua_rawgeti(lua, 1, i) != LUA_TNIL; ++i, lua_pop(lua, 1)) {
            elements.push_back(state.Read(-1));
        }
    });
    return elements;
}

}  // namespace engine
