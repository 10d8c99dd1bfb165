// The rows of the lobby's forms, one for each setting of a room.
#pragma once

#include "lobby/Data.h"
#include "lobby/views/TextInputController.h"

namespace OnlineScreen {

class ISettingContainer : public Component {
public:
    // Content.
    std::string m_key;
    bool m_inCampaign = true, m_inVersus = true, m_inTrovalis = true;
    Ref<SceneObject> m_selector;

    bool IsOfferedIn(Game_Mode mode) const {
        return std::array{m_inCampaign, m_inVersus, m_inTrovalis}[size_t(mode)];
    }

    virtual void Initialize() = 0;  // as if nothing had been chosen
    virtual ISetting GetSetting() const = 0;
    virtual void Take(const ISetting& setting) = 0;  // when it has this one's key

    virtual void OnLeftPressed() {}
    virtual void OnRightPressed() {}
    virtual bool OnActionPressed() { return false; }  // has it anything to do then?
    virtual bool IsFocus() const { return false; }
    virtual void TakeTyped() {}
    DESCRIBED
};

template<class T>
class SettingContainer : public ISettingContainer {
public:
    ISetting GetSetting() const override { return Setting<T>{m_key, value_}; }
    void Take(const ISetting& setting) override {
        if (const auto* own = std::get_if<Setting<T>>(&setting);
            own && own->_key == m_key && Offers(own->val))
            SetValue(own->val);
    }

protected:
    void SetValue(T value) {
        value_ = std::move(value);
        Refresh();
    }
    virtual void Refresh() = 0;
    virtual bool Offers(const T&) const { return true; }

    T value_{};
};

// Steps through its labels.
class SettingSwitchContainer : public SettingContainer<int> {
public:
    std::vector<Ref<SceneObject>> m_settingLabelArray;  // by value; one without a label isn't offered

    void RemoveSettingIdx(int aIdx);
    void Initialize() override { SetValue(NextOffered(-1, 1)); }
    void OnLeftPressed() override { Step(-1); }
    void OnRightPressed() override { Step(1); }
    void CheckContent(Reading& reading) const override;
    DESCRIBED

private:
    void Step(int by);
    int NextOffered(int from, int by) const;
    void Refresh() override;
    bool Offers(const int& value) const override;
};

class SettingTextContainer : public SettingContainer<std::string> {
public:
    enum class DefaultText { None, Name, Password };

    // Content.
    DefaultText m_defaultText = DefaultText::None;
    Ref<SceneObject> anyTextTransform, noTextTransform;  // shown while there is a text, or none
    Ref<TextInputController> m_textInputController;

    void OnTextChange();
    void Initialize() override;
    bool OnActionPressed() override {
        m_textInputController->SetFocus(true);
        return true;
    }
    bool IsFocus() const override { return m_textInputController->IsFocus(); }
    void TakeTyped() override { m_textInputController->textInput->TakeTyped(); }
    DESCRIBED

private:
    void Refresh() override;
    void ShowWhetherEmpty();
};
NAMED_VALUES(SettingTextContainer::DefaultText, None, Name, Password)

// Of these objects, only the one at that place is shown.
void ShowOnly(const std::vector<Ref<SceneObject>>& options, int shown);

}  // namespace OnlineScreen
