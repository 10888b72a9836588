#pragma once

#include <string>

#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

/// Hears what the player does on the conflict page.
class AccountViewListener {
public:
    virtual ~AccountViewListener() = default;

    virtual void onRemoteArchiveSelected() = 0;
    virtual void onLocalArchiveSelected() = 0;
    virtual void onArchiveChoiceConfirmed() = 0;
    /// The page asks again by itself when the lesser save is chosen; the view calls neither.
    virtual void onRemoteLessConfirm() = 0;
    virtual void onLocalLessConfirm() = 0;
};

/// The three pages of a cloud save. Each replaces the one of its kind, and belongs to the node on which it lies. One
/// whose scene is damaged doesn't open.
class AccountView {
public:
    /// The caller owns it. Null without memory.
    static AccountView* create() { return new (std::nothrow) AccountView; }
    ~AccountView();

    /// Not owned.
    void setListener(AccountViewListener* listener) { _listener = listener; }
    /// When it has gone, pages go to the running scene. So they do while it is off stage, but for the conflict page,
    /// which waits there: it must not break into a level.
    void setSCVParent(engine::Node* parent) { _scvParent = parent; }

    void showLoadPage();
    /// It leaves when its scene has played its exit.
    void hideLoadPage();

    /// "成功" or "失败", and which of them: "1", "2" or "3".
    void showInfoPage(const std::string& text, const std::string& code);

    /// Hides itself after the choice.
    void showConflictPage(int remoteLevel, int localLevel, const std::string& remoteDate, bool isRemoteBigger);
    bool hasConflictPage() const { return bool(_conflictPage); }
    void closeConflictPage();

private:
    using Page = engine::WeakPtr<vornutils::QUQuiverLayer>;

    engine::Node* _parent(bool mayBeOffStage) const;
    void _onConflictNotify(const std::string& name);

    engine::WeakPtr<engine::Node> _scvParent;
    Page _conflictPage, _infoPage, _loadPage;
    AccountViewListener* _listener = nullptr;
};
