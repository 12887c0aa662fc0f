#include "engine/script/LuaState.h"

#include <lauxlib.h>
#include <lua.h>

#include <algorithm>
#include <cstdlib>

#include "Zevrin.CoreModule/Logger.h"

// This Lua library is built as C++: its errors are exceptions of its own type, which unwind our stack frames correctly.
// Our exceptions must not pass through Lua, because it would swallow them. Do not include <lua.hpp>, which declares the
// functions with C linkage.

namespace engine {
namespace {

using Host = ScriptValue::Host;

// Scripts hold each HostObject through two userdata values of Lua. The script sees the first one, the view. The view
// refers to the second one, the keeper, which owns the HostObject. Only the keeper has a finalizer. If the view had
// one, a weak table with the view as a key would keep that entry one garbage collection longer.
constexpr char kHostType[] = "HostObject";
constexpr char kKeeperType[] = "HostKeeper";
/// The name of a table in Lua's registry. It contains the views that scripts still hold, by ViewKey.
constexpr char kViews[] = "HostViews";
constexpr char kTooLong[] = "the script ran for too long";
constexpr size_t kMaxBytes = size_t{256} << 20;
constexpr int kStepsPerBatch = 1'000'000;
constexpr int kMaxBatches = 200;
constexpr std::chrono::seconds kMaxClientTime{5};
/// The most that one call of the client counts. A call can take long because the computer is busy, for example.
constexpr std::chrono::milliseconds kMaxCountedCall{100};
constexpr int kSpareSlots = 4;

template <class F>
void RaisingInLua(lua_State* lua, F body) {
    try {
        body();
    } catch (const std::exception& error) {
        luaL_error(lua, "%s", error.what());
    }
}

int RunBody(lua_State* lua) {
    const auto& body = *static_cast<const std::function<void(lua_State*)>*>(lua_touserdata(lua, 1));
    lua_pop(lua, 1);
    RaisingInLua(lua, [&] { body(lua); });
    return 0;
}

int AddTraceback(lua_State* lua) {
    luaL_traceback(lua, lua, luaL_tolstring(lua, 1, nullptr), 1);
    return 1;
}

int Collect(lua_State* lua) {
    static_cast<Host*>(lua_touserdata(lua, 1))->reset();
    return 0;
}

const Host& HostAt(lua_State* lua, int index) {
    return **static_cast<const Host**>(luaL_checkudata(lua, index, kHostType));
}

/// Returns a key with the address, the type and whether the record is constant. The address alone is not enough,
/// because a record and its first field have the same address.
std::string ViewKey(const HostObject& host) {
    return std::to_string(reinterpret_cast<uintptr_t>(host.Identity())) + host.TypeName() + host.ToAny().Type().name();
}

void PushNewView(lua_State* lua, const Host& host) {
    auto* view = static_cast<const Host**>(lua_newuserdatauv(lua, sizeof(const Host*), 1));
    *view = new (lua_newuserdatauv(lua, sizeof(Host), 0)) Host(host);
    luaL_setmetatable(lua, kKeeperType);
    lua_setiuservalue(lua, -2, 1);
    luaL_setmetatable(lua, kHostType);
}

/// Pushes the same view each time for the same object, so that scripts can use the object as a table key.
void PushView(lua_State* lua, const Host& host) {
    if (!host->Identity()) return PushNewView(lua, host);
    const std::string key = ViewKey(*host);
    lua_getfield(lua, LUA_REGISTRYINDEX, kViews);
    // An older view may belong to a destroyed object that had this address.
    if (lua_getfield(lua, -1, key.c_str()) == LUA_TNIL || HostAt(lua, -1)->Identity() != host->Identity()) {
        lua_pop(lua, 1);
        PushNewView(lua, host);
        lua_pushvalue(lua, -1);
        lua_setfield(lua, -3, key.c_str());
    }
    lua_remove(lua, -2);
}

ScriptValue GetMember(const HostObject& self, ScriptArgs args) {
    return self.Get(args[0]);
}
ScriptValue SetMember(const HostObject& self, ScriptArgs args) {
    self.Set(args[0], args[1]);
    return {};
}
ScriptValue CallObject(const HostObject& self, ScriptArgs args) {
    return self.Call(args);
}
ScriptValue LengthOf(const HostObject& self, ScriptArgs) {
    return self.Length();
}
ScriptValue NameOf(const HostObject& self, ScriptArgs) {
    return self.TypeName();
}
ScriptValue Equals(const HostObject& self, ScriptArgs args) {
    const HostObject* other = args[0].AsHost();
    return other && self.Identity() && self.Identity() == other->Identity() && self.TypeName() == other->TypeName();
}

}  // namespace

ScriptRef::Slot::~Slot() {
    if (const auto alive = state.lock()) alive->Release(index);
}

LuaState::LuaState() : lua(lua_newstate(&Allocate, this)) {
    if (!lua) throw OutOfMemoryError("no memory for an interpreter");
    Protect([this](lua_State*) { DeclareHostObjects(); });
}

LuaState::~LuaState() {
    lua_close(lua);
}

LuaState& LuaState::Of(lua_State* lua) {
    void* self = nullptr;
    lua_getallocf(lua, &self);
    return *static_cast<LuaState*>(self);
}

void* LuaState::Allocate(void* self, void* block, size_t oldSize, size_t newSize) {
    size_t& bytes = static_cast<LuaState*>(self)->bytes;
    const size_t others = bytes - (block ? oldSize : 0);
    if (newSize > kMaxBytes - others) return nullptr;
    void* moved = nullptr;
    if (newSize == 0) {
        std::free(block);
    } else if (moved = std::realloc(block, newSize); !moved) {
        return nullptr;
    }
    bytes = others + newSize;
    return moved;
}

void LuaState::CountSteps(lua_State* lua, lua_Debug*) {
    int& batches = Of(lua).stepBatches;
    batches = std::min(batches + 1, kMaxBatches);
    if (batches < kMaxBatches) return;
    // From now on, Lua calls this function at every step, so that the script cannot continue after a pcall.
    lua_sethook(lua, &CountSteps, LUA_MASKCOUNT, 1);
    luaL_error(lua, kTooLong);
}

/// Adds the duration of a script's call of the client to `clientTime`.
class LuaState::ClientCall {
public:
    explicit ClientCall(LuaState& state) : state(state) {}
    ~ClientCall() {
        // During this call, the client may have run a script that called the client, too. `countedUntil` leaves out the
        // time of such inner calls, because they have already been counted.
        const Clock::time_point end = Clock::now();
        const Clock::duration uncounted = end - std::max(start, state.countedUntil);
        state.clientTime += std::min<Clock::duration>(uncounted, kMaxCountedCall);
        state.countedUntil = end;
    }

private:
    LuaState& state;
    const Clock::time_point start = Clock::now();
};

template <ScriptValue (*kOperation)(const HostObject&, ScriptArgs)>
int LuaState::Metamethod(lua_State* lua) {
    if (Of(lua).clientTime > kMaxClientTime) {
        Of(lua).stepBatches = kMaxBatches;
        CountSteps(lua, nullptr);
    }
    const ClientCall call(Of(lua));
    const Host self = HostAt(lua, 1);
    RaisingInLua(lua, [&] {
        LuaState& state = Of(lua);
        std::vector<ScriptValue> args;
        for (int i = 2; i <= lua_gettop(lua); ++i) args.push_back(state.Read(i));
        state.Push(kOperation(*self, args));
    });
    return 1;
}

void LuaState::DeclareHostObjects() {
    const luaL_Reg methods[] = {{"__index", &Metamethod<GetMember>},
                                {"__newindex", &Metamethod<SetMember>},
                                {"__call", &Metamethod<CallObject>},
                                {"__len", &Metamethod<LengthOf>},
                                {"__tostring", &Metamethod<NameOf>},
                                {"__eq", &Metamethod<Equals>},
                                {nullptr, nullptr}};
    luaL_newmetatable(lua, kHostType);
    luaL_setfuncs(lua, methods, 0);
    lua_pushboolean(lua, false);
    // Hides the metatable from scripts, because its functions do not check their arguments.
    lua_setfield(lua, -2, "__metatable");

    luaL_newmetatable(lua, kKeeperType);
    lua_pushcfunction(lua, &Collect);
    lua_setfield(lua, -2, "__gc");

    luaL_getsubtable(lua, LUA_REGISTRYINDEX, kViews);
    lua_newtable(lua);
    lua_pushliteral(lua, "v");
    lua_setfield(lua, -2, "__mode");
    lua_setmetatable(lua, -2);
}

void LuaState::Protect(const std::function<void(lua_State*)>& body) {
    if (!lua_checkstack(lua, kSpareSlots)) throw ScriptError("stack overflow");
    if (depth++ == 0) {
        stepBatches = 0;
        clientTime = {};
        lua_sethook(lua, &CountSteps, LUA_MASKCOUNT, kStepsPerBatch);
    }
    const int top = lua_gettop(lua);
    lua_pushcfunction(lua, &AddTraceback);
    lua_pushcfunction(lua, &RunBody);
    lua_pushlightuserdata(lua, const_cast<void*>(static_cast<const void*>(&body)));
    const bool failed = lua_pcall(lua, 1, 0, top + 1) != LUA_OK;
    --depth;
    const std::string message = failed && lua_type(lua, -1) == LUA_TSTRING ? lua_tostring(lua, -1) : "";
    lua_settop(lua, top);
    if (failed) throw ScriptError(sources.Translate(message));
    if (stepBatches == kMaxBatches) throw ScriptError(kTooLong);  // a pcall in the script has caught the error
}

void LuaState::Push(const ScriptValue& value) {
    luaL_checkstack(lua, kSpareSlots, nullptr);
    if (const auto* flag = value.TryAs<bool>()) {
        lua_pushboolean(lua, *flag);
    } else if (const auto* whole = value.TryAs<int64_t>()) {
        lua_pushinteger(lua, *whole);
    } else if (const auto* number = value.TryAs<double>()) {
        lua_pushnumber(lua, *number);
    } else if (const auto* text = value.TryAs<std::string>()) {
        lua_pushlstring(lua, text->data(), text->size());
    } else if (const auto* ref = value.TryAs<ScriptRef>(); ref && *ref && ref->GetSlot()->state.lock().get() == this) {
        lua_rawgeti(lua, LUA_REGISTRYINDEX, ref->GetSlot()->index);
    } else if (value.AsHost()) {
        PushView(lua, *value.TryAs<Host>());
    } else if (const auto* table = value.TryAs<ScriptValue::NewTable>()) {
        lua_newtable(lua);
        for (const auto& [key, entry] : **table) {
            Push(key);
            Push(entry);
            lua_rawset(lua, -3);
        }
    } else {
        lua_pushnil(lua);
    }
}

ScriptValue LuaState::Read(int index) {
    luaL_checkstack(lua, kSpareSlots, nullptr);
    switch (lua_type(lua, index)) {
        case LUA_TBOOLEAN: return lua_toboolean(lua, index) != 0;
        case LUA_TNUMBER:
            return lua_isinteger(lua, index) ? ScriptValue(lua_tointeger(lua, index)) : lua_tonumber(lua, index);
        case LUA_TSTRING: return std::string(lua_tostring(lua, index), lua_rawlen(lua, index));
        case LUA_TUSERDATA: return HostAt(lua, index);
        case LUA_TTABLE:
        case LUA_TFUNCTION: {
            const auto slot = std::make_shared<ScriptRef::Slot>();
            slot->identity = lua_topointer(lua, index);
            lua_pushvalue(lua, index);
            slot->index = luaL_ref(lua, LUA_REGISTRYINDEX);
            slot->state = weak_from_this();
            return ScriptRef(slot);
        }
        default: return {};
    }
}

void LuaState::WarnOnce(const std::string& warning) {
    if (warnings.insert(warning).second) Logger::Warn(sources.Translate(warning));
}

void LuaState::Release(int registryIndex) {
    if (lua_checkstack(lua, kSpareSlots)) luaL_unref(lua, LUA_REGISTRYINDEX, registryIndex);
}

}  // namespace engine
