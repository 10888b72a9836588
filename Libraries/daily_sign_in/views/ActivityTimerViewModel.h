/*
 * Passes the model's ticks on to subscribers as events that carry the seconds left, and offers the
 * same number as a formatted text. A tick arrives through onTimeChanged(), which reads the model
 * again, so no time is stored here.
 */
#pragma once

#include "daily_sign_in/models/ActivityTimerModel.h"
#include "daily_sign_in/views/Events.h"

namespace dsi_activity {

/// Turns the countdown into events and a text.
class IActivityTimerViewModel {
public:
    virtual ~IActivityTimerViewModel() = default;
    // Ends the object, which must therefore come from new, as create() makes it. Nobody may use it
    // afterwards.
    void release() { delete this; }

    /// Neither owned nor observed: who wants events, registers this object with the model.
    virtual void bindModel(const IActivityTimerModel* model) = 0;

    // The id returned is the one that unregisterTimeChangedSubscriber() needs.
    int registerTimeChangedSubscriber(Subscribers<UpdateTimeEvent>::Callback callback) {
        return _subscribers.add(std::move(callback));
    }
    void unregisterTimeChangedSubscriber(const int& id) { _subscribers.remove(id); }

protected:
    Subscribers<UpdateTimeEvent> _subscribers;
};

class ActivityTimerViewModel : public IActivityTimerViewModel, public IActivityTimerModelObserver {
public:
    static ActivityTimerViewModel* create() { return new ActivityTimerViewModel; }

    void bindModel(const IActivityTimerModel* model) override { _model = model; }
    void onTimeChanged() override {
        if (_model) _subscribers.tell({_model->getRemainTime()});
    }

    // Without a model this is 0, the same as at the end of the countdown.
    int getRemainSeconds() const { return _model ? _model->getRemainTime() : 0; }
    std::string getFormattedRemainTime() const { return DateUtils::formatTimeFromSeconds(getRemainSeconds()); }

private:
    // A plain pointer: the model must outlive this object, or be replaced by bindModel(nullptr)
    // first.
    const IActivityTimerModel* _model = nullptr;
};

}  // namespace dsi_activity
