#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A screen that runs one loading task at a time and shows its progress. It is active exactly while it has a task.
class LoadingView : public Component {
public:
    static constexpr int32_t kComplete = 100;
    static constexpr const char* kDefaultBackground = "default";

    struct ProgressInfo {
        /// A picture of the archive "ui/bg/<name>"; empty for none.
        std::string background = kDefaultBackground;
        std::string tipsInfo;
        /// -1 when a task starts; kComplete or more ends it.
        int32_t progressValue = 0;
    };

    class LoadingTask {
    public:
        virtual ~LoadingTask() = default;
        /// Once a frame: does some of the work and writes how far it has come.
        virtual void OnTaskUpdate(ProgressInfo& progressInfo) = 0;
    };

    /// Keeps the task until it ends; null ends the running one. While another runs: logs an error and gives false.
    bool StartLoadingTask(std::shared_ptr<LoadingTask> task);
    /// For a task that something else owns, such as a component. It also ends when that object goes.
    template <std::derived_from<LoadingTask> Task>
        requires std::derived_from<Task, Tracked>
    bool StartLoadingTask(Task* task) {
        return StartLoadingTask(Borrow(Ref<Task>(task)));
    }
    void Close() { StartLoadingTask(nullptr); }
    bool IsRunning() const { return loadingTask != nullptr; }

    /// Of these a task's start keeps only the background.
    void InitShowProgressInfo(const std::string& background, const std::string& tipsInfo);

protected:
    virtual void InitComponent() = 0;
    virtual void UpdateUIShow() = 0;

    ProgressInfo showProgressInfo;

private:
    static std::shared_ptr<LoadingTask> Borrow(Ref<LoadingTask> task);
    void OnCreate() override { InitComponent(); }
    void OnUpdate() override;

    std::shared_ptr<LoadingTask> loadingTask;
};

}  // namespace tyrsk
