/*
 * Holds a request for deleting an account and the page where an administrator approves or rejects
 * it. The list loads through loadRequests with the current filter, and a changed filter loads it
 * anew. approve and reject both start processRequest, which asks, sends and refreshes on its own.
 */
#pragma once

#include "app/admin/console/admin_request.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// Somebody wants their account to be deleted.
class DeletionRequest {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString email MEMBER email CONSTANT)
    Q_PROPERTY(State state MEMBER state CONSTANT)
    Q_PROPERTY(QString reason MEMBER reason CONSTANT)
    Q_PROPERTY(QString requestTime MEMBER requestTime CONSTANT)
    /// Empty until an administrator has decided.
    Q_PROPERTY(QString processedTime MEMBER processedTime CONSTANT)

public:
    // The first three follow the order of the service's names, which are looked up by these
    // numbers; Unknown stays last because it has no name.
    enum State { Pending, Approved, Rejected, Unknown };
    Q_ENUM(State)

    QString id, username, email, reason, requestTime, processedTime;
    State state = Unknown;
};

DeletionRequest readDeletionRequest(const Json& record);

/// Decides which accounts are deleted. Owned by its view.
class DeletionRequestsAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* requests READ requests CONSTANT)
    /// A DeletionRequest::State, or -1 for all requests.
    Q_PROPERTY(int filter READ filter WRITE setFilter NOTIFY filterChanged)

public:
    PagedListModel* requests() { return &requests_; }
    int filter() const { return filter_; }
    void setFilter(int filter);

    // Nobody waits for the task, so processRequest has to report a Failure itself.
    Q_INVOKABLE void approve(const DeletionRequest& request) {
        processRequest(request.id, DeletionRequest::Approved);
    }
    Q_INVOKABLE void reject(const DeletionRequest& request) {
        processRequest(request.id, DeletionRequest::Rejected);
    }

signals:
    void filterChanged();

private:
    Task<PagedList<DeletionRequest>::Page> loadRequests();
    Task<> processRequest(QString id, DeletionRequest::State decision);
    Task<Json> send(AdminRequest request);
    Task<> sendDecision(QString id, DeletionRequest::State decision);

    int filter_ = DeletionRequest::Pending;
    // The page number is ignored, as one reply holds the whole list.
    PagedList<DeletionRequest> requests_{[this](int) { return loadRequests(); }, &DeletionRequest::id, this};
};
