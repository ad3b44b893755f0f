using Korvanth.RpcSupport;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Marketplace.Events;

namespace Korvanth.Vashmere.Main.Market.Requests;

/// <summary>
/// The base of popups that send a request to the marketplace. The popup closes when the marketplace reports the result. If the connection
/// is lost, it stays open until the player closes it.
/// </summary>
public abstract class RequestPopupController : PopupController
{
    private static readonly Log _log = Log.GetLogger(nameof(RequestPopupController));

    [Field]
    private SceneObject _waitResponseState = null!;

    private bool _waitingResponse;
    private string? _requestId;

    /// <summary>Increased by every opening. An answer to a request of an earlier opening does not change the popup.</summary>
    private int _opening;

    protected static ZenkMarketplaceService Market => ZenkMarketplaceService.Instance!;

    /// <summary>The button that sends the request. It is hidden while the popup waits, so that the request is sent only once.</summary>
    protected abstract ButtonEx ActionButton { get; }

    /// <summary>The fields that are disabled while the popup waits.</summary>
    protected virtual TextField[] Inputs => [];

    protected override void OnOpen()
    {
        _opening++;
        SetWaitingResponse(false);
        Market.PlayerRequestOpenedEvent.AddListener(OnRequestOpened);
        Market.PlayerRequestClosedEvent.AddListener(OnRequestClosed);
    }

    protected override void OnClose()
    {
        (_waitingResponse, _requestId) = (false, null);
        if (ZenkMarketplaceService.Instance is not { } market)
            return;
        market.PlayerRequestOpenedEvent.RemoveListener(OnRequestOpened);
        market.PlayerRequestClosedEvent.RemoveListener(OnRequestClosed);
    }

    public void SetWaitingResponse(bool isWaiting)
    {
        _waitingResponse = isWaiting;
        _waitResponseState.SetActive(isWaiting);
        ActionButton.SceneObject.SetActive(!isWaiting);
        foreach (var input in Inputs)
            input.Interactable = !isWaiting;
    }

    /// <summary>Offers the gold that is missing for the request.</summary>
    protected void OfferGold(float missingAmount) => GoldCurrencyController.Instance!.Open(missingAmount, this);

    /// <summary>Shows the price on the button, so that the player always sees it before they pay.</summary>
    protected void ShowOnButton(string term, float price) =>
        ActionButton.Label!.Text = TextUtils.Format(Texts.Get(term), MarketPriceText.FormatGold(price));

    /// <param name="create">Creates the request and returns its id.</param>
    protected async void Send(Func<Task<string>> create)
    {
        if (_waitingResponse)
            return;
        SetWaitingResponse(true);
        var opening = _opening;
        try
        {
            var id = await create();
            if (opening == _opening)
                _requestId = id;
        }
        catch (ConnectionFailedException failure)
        {
            _log.Info(failure);
        }
        catch (Exception failure)
        {
            if (failure is RpcException)
                _log.Info(failure);
            else
                _log.Error(failure, this);
            if (opening == _opening)
                Close();
            Dialogs.Message(Texts.Get("Common/Error"), Texts.Get(GetFailureTerm(failure)));
        }
    }

    protected virtual string GetFailureTerm(Exception failure) => "Dialogs/RequestFailed";

    protected virtual void OnRequestOpened(PlayerRequestOpenedEventArgs e)
    {
        _log.Info($"OnRequestOpened {e.Request.RequestId}");
        if (IsAwaited(e.Request))
            Close();
    }

    private void OnRequestClosed(PlayerRequestClosedEventArgs e)
    {
        _log.Info($"OnRequestClosed {e.Request.RequestId}");
        if (!IsAwaited(e.Request))
            return;
        Close();
        MarketplaceRequestMessages.ShowClosingReason(e);
    }

    private bool IsAwaited(ZenkMarketplaceRequest request) => _waitingResponse && request.RequestId == _requestId;
}
