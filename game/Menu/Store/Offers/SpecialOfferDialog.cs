/*
 * Presents the offer that is handed to Open, which stores it before the page opens because OnOpen
 * reads it. Reward, pictures and price are filled in once per opening, while the remaining time is
 * refreshed every second. The purchase itself is left to SpecialOfferManager, which gets Close as
 * its success callback, so the dialog stays open after a failed purchase.
 */
using System.Globalization;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Offers;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Shows the content, price and remaining time of the special offer. It can't be closed during the purchase.</summary>
public sealed class SpecialOfferDialog : PopupTabController<SpecialOfferDialog>
{
    private static readonly Color _goldColor = Color.Parse("#FFCA91");

    [Field]
    private Label _specialOfferRewardText = null!;

    /// <summary>Shows the first item of the reward.</summary>
    [Field]
    private InventoryPreviewImage _itemPreview = null!;

    /// <summary>Visible if the reward contains gold.</summary>
    [Field]
    private SceneObject _goldPicture = null!;

    [Field]
    private Label _untilTimeText = null!;

    [Field]
    private Label _priceText = null!;

    [Field]
    private Button _buyButton = null!;

    /// <summary>
    /// Null until the first call of Open with an offer, so the dialog has to be opened through that
    /// overload.
    /// </summary>
    private ZenkSpecialOffer _specialOffer = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // Subscribed once, but the field is read at the click, so the offer of the latest opening
        // is bought.
        _buyButton.Clicked += () => SpecialOfferManager.Instance.BuyOffer(_specialOffer, Close);
    }

    public void Open(ZenkSpecialOffer specialOffer)
    {
        ArgumentNullException.ThrowIfNull(specialOffer);
        _specialOffer = specialOffer;
        Open();
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _specialOfferRewardText.Text = GetRewardText(_specialOffer);
        ShowPictures(_specialOffer.InAppOffer!.Reward);
        _priceText.Text = InAppManager.Instance.GetLocalizedPrice(_specialOffer.InAppOffer!.ProductId);
        ShowTimeLeft();
        StartRoutine(CountDown());
    }

    private void ShowPictures(ZenkRewardInfo reward)
    {
        // The image is hidden for a reward without items, so that no picture of an earlier offer
        // remains.
        _itemPreview.SceneObject.SetActive(reward.Items.Length > 0);
        if (reward.Items is [var item, ..])
            _itemPreview.ShowItemPreview(item.ItemDefinitionId);
        // Null means that the reward has no gold.
        _goldPicture.SetActive(reward.GetCurrencyAmount((int)Currency.Gold) != null);
    }

    /// <summary>Returns the item and the gold of an offer, or its name if it contains no gold.</summary>
    private static string GetRewardText(ZenkSpecialOffer offer)
    {
        var reward = offer.InAppOffer!.Reward;
        // Without gold the offer's own name is used. With an item called "Box" and 500 gold, the
        // text is "Box + 500G", with the gold part in color.
        if (reward.GetCurrencyAmount((int)Currency.Gold) is not { } gold)
            return offer.Name;
        var item = reward.Items.Length > 0 ? InventoryManager.Instance.GetDisplayName(reward.Items[0].ItemDefinitionId) : "";
        return $"{item} + {TextUtils.WrapRgb(gold.Value.ToString(CultureInfo.InvariantCulture) + "G", _goldColor)}";
    }

    private IEnumerator CountDown()
    {
        // OnOpen has already shown the time, so the first update is due a second later.
        yield return new WaitSeconds(1);
        while (IsOpened)
        {
            ShowTimeLeft();
            yield return new WaitSeconds(1);
        }
    }

    /// <summary>
    /// The remaining time is cut off at 0, so an offer that expires while the dialog is open shows
    /// zero, not a negative duration.
    /// </summary>
    private void ShowTimeLeft() => _untilTimeText.Text = TimeUtils.FormatDuration(SpecialOfferManager.RemainingMilliseconds(_specialOffer));

    public override void CloseFromButton()
    {
        // Affects just the button. The success callback can still close the dialog.
        if (!SpecialOfferManager.Instance.IsBuying)
            base.CloseFromButton();
    }
}
