/*
 * Previews the contents of a gift and, if the player owns it, opens it behind a roulette
 * animation. Each Open overload stores either a definition or an owned item, and Gift reads
 * whichever is set until OnClose clears both. A click starts the spin at once with random items
 * while InventoryManager.OpenGift fetches the real result; Reveal then stops the roulette at that
 * result, closes the popup and shows the new item.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Shows the possible contents of a gift, and opens it with a roulette.</summary>
public class OpenGiftController : PopupTabController<OpenGiftController>
{
    /// <summary>The highest number of contents to show.</summary>
    [Field]
    private int _setMaxItemsCount = 20;

    /// <summary>The number of items on the roulette.</summary>
    [Field]
    private int _rouletteRandomCount = 25;

    [Field]
    private Image _giftIconImage = null!;

    [Field]
    private Label _titleText = null!;

    /// <summary>Shows the chance of the rarest items.</summary>
    [Field]
    private Label? _oddsText;

    [Field]
    private InventoryItemView _setIncludeItemView = null!;

    [Field]
    private RouletteView _rouletteView = null!;

    [Field]
    private Button _button = null!;

    [Field]
    private Label _buttonText = null!;

    private ViewPool<InventoryItemView> _includedItemsPool = null!;
    private ZenkInventoryItem? _item;
    private ZenkInventoryItemDefinition? _definition;

    /// <summary>
    /// Needs one of the two fields to be set, so it is usable only between an Open overload and
    /// OnClose. The overloads set the fields before they call Open() because OnOpen reads this.
    /// </summary>
    private ZenkInventoryItemDefinition Gift => _definition ?? _item!.Definition!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _includedItemsPool = new(_setIncludeItemView, _setMaxItemsCount);
        _button.Clicked += OnSpinClick;
    }

    /// <summary>Shows the contents of a gift that the player does not own.</summary>
    public void Open(ZenkInventoryItemDefinition definition)
    {
        (_definition, _item) = (definition, null);
        // Spinning needs an owned item, and _item is null here.
        _button.Interactable = false;
        Open();
    }

    /// <summary>
    /// Rejects null before any state changes. Enabling the button here also undoes the disabling by
    /// an earlier spin or by the preview of a definition.
    /// </summary>
    public void Open(ZenkInventoryItem item)
    {
        ArgumentNullException.ThrowIfNull(item);
        (_definition, _item) = (null, item);
        _button.Interactable = true;
        Open();
    }

    protected override void OnOpen()
    {
        _rouletteView.Reset();
        _buttonText.Text = Texts.Get("Inventory/SpinRoulette");
        ShowContents();
        _giftIconImage.Sprite = InventoryManager.Instance.GetGiftDefinition(Gift.Id).Icon;
        _titleText.Text = Gift.DisplayName;
    }

    private void ShowContents()
    {
        var odds = new ItemChances(Gift);
        var contents = GetDefinitions();
        _includedItemsPool.ResetCounter();
        // Only the grid is cut to the pool size. The roulette and the text for the rarest items
        // below still get the full contents.
        foreach (var content in contents.Take(_includedItemsPool.Size))
        {
            var cell = _includedItemsPool.Get();
            cell.BindDefinition(content);
            if (cell.GetComponent<Tip>() is { } tip)
                tip.Text = odds.Describe(content);
        }
        _includedItemsPool.HideUnused();
        // Passes the contents with the highest skin value first; the grid keeps the order of the
        // gift.
        _rouletteView.Show([.. contents.OrderByDescending(definition => definition.GetSkinValue())]);
        if (_oddsText != null)
            _oddsText.Text = odds.DescribeRarest(contents);
    }

    protected override void OnClose()
    {
        _rouletteView.Reset();
        (_item, _definition) = (null, null);
    }

    /// <summary>
    /// Ignored during a spin, because OnClose would reset the roulette and clear the gift that
    /// Reveal still needs to build its strip.
    /// </summary>
    public override void CloseFromButton()
    {
        if (!_rouletteView.IsSpinning())
            Close();
    }

    /// <summary>
    /// Contained ids without a known definition are left out, so they appear neither in the preview
    /// nor on the roulette.
    /// </summary>
    public virtual ZenkInventoryItemDefinition[] GetDefinitions() =>
        [.. Gift.GetContainedIds().Where(InventoryManager.Instance.HasDefinition).Select(InventoryManager.Instance.GetItemDefinition)];

    /// <summary>The weight of each content. An item with twice the weight is twice as likely.</summary>
    public virtual int[] GetWeights() => Gift.GetValues();

    /// <summary>
    /// Draws each place on the strip separately, so an item can appear several times. These draws
    /// are only for show and do not decide what the player wins.
    /// </summary>
    private ZenkInventoryItemDefinition[] BuildRouletteItems()
    {
        var (contents, weights) = (GetDefinitions(), GetWeights());
        var strip = new List<ZenkInventoryItemDefinition>();
        for (var i = 0; i < _rouletteRandomCount; i++)
        {
            var left = Rand.Range(0, weights.Sum());
            // Subtracts the weights in turn until the number falls below 0. With weights 1 and 3,
            // a draw of 0 picks the first content (0 - 1 = -1), and a draw of 2 picks the second
            // (2 - 1 = 1, then 1 - 3 = -2).
            for (var k = 0; k < contents.Length; k++)
                if ((left -= k < weights.Length ? weights[k] : 1) < 0)
                {
                    strip.Add(contents[k]);
                    break;
                }
        }
        return [.. strip];
    }

    private async void OnSpinClick()
    {
        if (_rouletteView.IsSpinning())
            return;
        // Stays disabled after the spin, so one opening of the popup sends at most one request.
        // The next Open sets it again.
        _button.Interactable = false;
        try
        {
            _rouletteView.StartSpin(BuildRouletteItems());
            // Kept in a local because OnClose sets _item to null, and the analytics call after the
            // await still needs the gift.
            var gift = _item!;
            var result = await InventoryManager.Instance.OpenGift(gift);
            var won = result.InventoryItems[0];
            // Does not wait for the animation, so the analytics event is sent while the roulette
            // is still coming to rest.
            CoroutineRunner.Instance.StartRoutine(Reveal(won));
            AnalyticsEvents.SendGiftOpened(gift.Definition!, won.Definition!);
        }
        catch (Exception failure)
        {
            // An async void method has no caller to receive the exception, so it is reported here.
            // Closing then stops the spin through the reset in OnClose.
            AsyncDialogs.Report(failure, "Inventory/OpenCaseError");
            Close();
        }
    }

    private IEnumerator Reveal(ZenkInventoryItem won)
    {
        // Waits until the roulette has stopped before closing, since OnClose resets it. The strip
        // is drawn anew, and the won item is passed separately.
        yield return _rouletteView.StopAt(BuildRouletteItems(), won.Definition!);
        Close();
        InventoryController.Instance!.ShowNewItem();
    }
}
