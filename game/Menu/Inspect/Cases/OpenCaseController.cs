/*
 * Runs one popup in two modes: an owned container can be opened, and one from the shop leads to
 * the purchase dialog. The Open overloads store the item or the definition, and Container hides
 * the difference from most of the code. OpenCase starts the roulette, waits for the backend, stops
 * the strip at the won item, then closes the popup and inspects the item. The roulette's ticks
 * light up the glow around the middle cell, and OnFrame fades it out.
 */
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Shows the possible contents of a case, box or pack, and opens it with a roulette.</summary>
public class OpenCaseController : PopupTabController<OpenCaseController>
{
    /// <summary>
    /// Speed per second for both directions: the fading in OnFrame and the rise in ShineOn.
    /// </summary>
    private const float LightFading = 5;
    private const float TickLight = 0.25f;
    private const float SecondsOfLight = 0.9f;

    private static readonly Log _log = Log.GetLogger(nameof(OpenCaseController));

    [Field]
    private int _setMaxItemsCount = 20;

    /// <summary>The number of items on the roulette.</summary>
    [Field]
    private int _rouletteRandomCount = 25;

    [Field]
    private Image _collectionEmblemImage = null!;

    [Field]
    private RawImage? _collectionBackgroundImage;

    [Field]
    private Label _titleText = null!;

    /// <summary>Shows how many of these cases the player owns.</summary>
    [Field]
    private Label? _countText;

    /// <summary>Shows the chance of the rarest items.</summary>
    [Field]
    private Label? _oddsText;

    [Field]
    private GraphicsColorSet _colorGraphics = new();

    [Field]
    private InventoryItemView _setIncludeItemView = null!;

    [Field]
    private RouletteView _rouletteView = null!;

    /// <summary>Glows around the middle cell of the roulette, in the colour of its item's rarity.</summary>
    [Field]
    private CanvasGroup? _light;

    [Field]
    private ButtonEx _button = null!;

    [Field]
    private Label _buttonText = null!;

    [Field]
    private SceneObject? _buttonProgress;

    private ViewPool<InventoryItemView> _contentsPool = null!;
    /// <summary>
    /// Null means shop mode. OnClose clears it, so a later opening from the shop does not show the
    /// previous item.
    /// </summary>
    private ZenkInventoryItem? _item;
    private ZenkInventoryItemDefinition? _definition;

    private static InventoryManager Inventory => InventoryManager.Instance;

    /// <summary>
    /// The item takes precedence, so a definition left from an earlier visit to the shop is
    /// ignored. One of the two must be set before this is read.
    /// </summary>
    private ZenkInventoryItemDefinition Container => _item?.Definition ?? _definition!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _contentsPool = new(_setIncludeItemView, _setMaxItemsCount);
        // The views are created once, so one handler each is enough. ShowContents sets the tag
        // that it reads.
        foreach (var cell in _contentsPool.Views)
            cell.Clicked = (_, tag) => OnContentItemClick((ZenkInventoryItemDefinition)tag!);
        _button.Clicked += OnButtonClick;
        _rouletteView.Ticked = Flash;
    }

    /// <summary>Opens the popup for a case that the player owns.</summary>
    public void Open(ZenkInventoryItem item)
    {
        ArgumentNullException.ThrowIfNull(item);
        // Set before Open, because OnOpen reads Container and chooses the button's text by this
        // field.
        _item = item;
        Open();
        _button.Interactable = true;
    }

    /// <summary>Opens the popup for a case from the shop, which the player can buy.</summary>
    public void Open(ZenkInventoryItemDefinition itemDefinition)
    {
        ArgumentNullException.ThrowIfNull(itemDefinition);
        _definition = itemDefinition;
        Open();
        // Has to follow Open, because ShowButton enables the button during opening. A container
        // that is sold for neither gold nor coins can be viewed, but not bought.
        _button.Interactable = Inventory.IsSoldForGold(itemDefinition) || Inventory.IsSoldForCoins(itemDefinition);
    }

    /// <summary>
    /// A failure is logged and shown but not passed on, so the overloads continue after their call.
    /// </summary>
    public override void Open()
    {
        try
        {
            base.Open();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
            Dialogs.Message("ERROR", failure.ToString());
        }
    }

    protected override void OnOpen()
    {
        _rouletteView.Reset();
        SetLight(0);
        ShowButton(isOpening: false);
        ShowContents();
        var isCaseLike = Container.IsId301To399() || Container.IsId700To799Or900To999();
        _colorGraphics.ApplyColors(isCaseLike);
        var collection = Inventory.GetCollectionDefinition(Container.GetCollection());
        _collectionEmblemImage.Sprite = collection?.Image;
        if (_collectionBackgroundImage != null)
            _collectionBackgroundImage.Texture = collection?.Background;
        _titleText.Text = Container.DisplayName;
        ShowCount();
        SoundManager.Instance.SetMenuToBackgroundState();
        SoundManager.Instance.StartInspectMusic();
    }

    private void ShowButton(bool isOpening)
    {
        _buttonText.Text = Texts.Get(_item != null ? "Inventory/SpinRoulette" : "Inventory/PurchaseDialogBuy");
        _buttonText.SceneObject.SetActive(!isOpening);
        _button.Interactable = !isOpening;
        if (_buttonProgress != null)
            _buttonProgress.SetActive(isOpening);
    }

    private void ShowCount()
    {
        if (_countText == null)
            return;
        // Every owned case is an inventory item of its own, so the items with this definition are
        // counted. At 0 the label is empty.
        var count = Inventory.GetItems().Count(item => item.DefinitionId == Container.Id);
        _countText.Text = count > 0 ? string.Format(Texts.Get("Inventory/ContainersLeft"), count) : "";
    }

    private void ShowContents()
    {
        var odds = new ItemChances(Container);
        var contents = GetContents();
        // The order matters: reset the counter, take a view for each item, then hide the views
        // that were not taken. The pool has _setMaxItemsCount views, so with 20 views and 25 items
        // the last 5 get no cell, though the roulette and the odds still use all 25.
        _contentsPool.ResetCounter();
        foreach (var definition in contents.Take(_setMaxItemsCount))
        {
            var cell = _contentsPool.Get();
            cell.BindDefinition(definition);
            cell.Tag = definition;
            if (cell.GetComponent<Tip>() is { } tip)
                tip.Text = odds.Describe(definition);
        }
        _contentsPool.HideUnused();
        _rouletteView.Show([.. contents.OrderByDescending(definition => definition.GetSkinValue())]);
        if (_oddsText != null)
            _oddsText.Text = odds.DescribeRarest(contents);
    }

    /// <summary>Returns all items that the case can contain.</summary>
    protected virtual List<ZenkInventoryItemDefinition> GetContents()
    {
        // The id selects the source: 700 to 799 and 900 to 999 are packs, 401 to 499 are boxes,
        // and any other id is treated as a case. For example, 405 lists the skins of a box.
        var collection = Container.GetCollection();
        if (Container.IsId700To799Or900To999())
            return Inventory.GetPackItemDefinitions(collection);
        return Container.IsId401To499()
            ? Inventory.GetBoxSkinItemDefinitions(collection)
            : Inventory.GetCaseSkinItemDefinitions(collection);
    }

    private void OnContentItemClick(ZenkInventoryItemDefinition definition)
    {
        if (!_rouletteView.IsSpinning())
            InspectController.Instance!.Open(definition);
    }

    /// <summary>
    /// In shop mode the button may be disabled because the container is not for sale. That must not
    /// lock the popup, so a missing item also allows closing.
    /// </summary>
    public override void CloseFromButton()
    {
        // The player can't close the popup while the roulette is running.
        if (_button.Interactable || _item == null)
            base.CloseFromButton();
    }

    protected override void OnClose()
    {
        _item = null;
        _rouletteView.Reset();
        SoundManager.Instance.StopInspectMusic();
    }

    private void OnButtonClick()
    {
        if (_item != null)
        {
            OpenCase(_item);
            return;
        }
        BuyCaseController.Instance!.Open(Container);
        Close();
    }

    private async void OpenCase(ZenkInventoryItem item)
    {
        if (_rouletteView.IsSpinning())
            return;
        // Disables the button before the wait, which also blocks a second click when there is no
        // roulette to guard against it.
        ShowButton(isOpening: true);
        // The strip is empty if the contents are unknown. Otherwise it starts to spin before the
        // backend answers, so the wait is part of the animation.
        var strip = CreateRouletteItems();
        if (strip.Length > 0)
            _rouletteView.StartSpin(strip);
        ZenkInventoryItem won;
        try
        {
            // Takes the first item of the result. A result without items throws here and is
            // handled like a failed call.
            won = (await Inventory.OpenCase(item)).InventoryItems[0];
        }
        catch (Exception failure)
        {
            // The backend may have opened the case all the same, so the player has to choose one again.
            AsyncDialogs.Report(failure, "Inventory/OpenCaseError");
            // The object may have been destroyed during the wait, and then it compares equal to
            // null.
            if (this != null && IsOpened)
                Close();
            return;
        }
        // The menu may have been closed meanwhile.
        if (this == null)
            return;
        SoundManager.Instance.PlayOpenCaseCommon();
        // Both routines run side by side, so the material loads while the roulette comes to a
        // stop.
        StartRoutine(Prepare(won));
        StartRoutine(ShowWonItem(won));
        // Uses the parameter and not Container: without a roulette, ShowWonItem may already have
        // closed the popup and cleared _item. Packs publish neither of the two events, but the
        // analytics call covers them too.
        var container = item.Definition!;
        if (container.IsId401To499())
            EventPublisher.Publish(new BoxOpenedEvent(won.Definition!));
        else if (container.IsId301To399())
            EventPublisher.Publish(new CaseOpenedEvent(won.Definition!));
        AnalyticsEvents.SendCaseOpened(container, won.Definition!);
    }

    /// <summary>Paints the skin while the roulette slows down, so that the player does not see the plain weapon first.</summary>
    private static IEnumerator Prepare(ZenkInventoryItem item)
    {
        var loading = ItemResources.LoadPbrMaterialAsync(Inventory.GetDefinition(item.DefinitionId));
        yield return loading;
        ResourceLoader.ResultOf(loading);
    }

    private IEnumerator ShowWonItem(ZenkInventoryItem item)
    {
        // If the contents are unknown, there is no roulette. Show the item at once.
        if (_rouletteView.IsSpinning())
        {
            // The strip gets new random items for the stop, and the won item is passed separately
            // as the target.
            yield return _rouletteView.StopAt(CreateRouletteItems(), item.Definition!);
            yield return ShineOn(item.Definition!);
        }
        // Closing clears _item, but the won item is a parameter and remains available for the
        // inspector.
        Close();
        SoundManager.Instance.PlayCaseOpenResult();
        InspectController.Instance!.Open(item);
    }

    /// <summary>Chooses random items for the roulette. The backend alone decides what the player gets.</summary>
    private ZenkInventoryItemDefinition[] CreateRouletteItems()
    {
        var contents = GetContents();
        if (contents.Count == 0)
            return [];
        var strip = new ZenkInventoryItemDefinition[_rouletteRandomCount];
        var sum = contents.Sum(GetRouletteWeight);
        for (var i = 0; i < strip.Length; i++)
        {
            // Weighted choice: the weights are subtracted in turn until the number drops below 0.
            // With weights 16, 9 and 4, a start of 20 becomes 4 and then -5, so the second item is
            // chosen. The start must be less than the sum, or First finds nothing and throws.
            var left = Rand.Range(0, sum);
            strip[i] = contents.First(definition => (left -= GetRouletteWeight(definition)) < 0);
        }
        return strip;
    }

    private static int GetRouletteWeight(ZenkInventoryItemDefinition definition)
    {
        // Rarer items appear less often: a skin value of 1 gives 36 and a value of 5 gives 4, so
        // the first is nine times as likely. These weights shape the look of the strip, not the
        // odds shown to the player.
        var weight = 7 - (int)definition.GetSkinValue();
        return weight * weight;
    }

    /// <summary>
    /// Runs at each tick of the roulette, and once more for the won item before ShineOn raises the
    /// light.
    /// </summary>
    private void Flash(Color color)
    {
        if (_light == null)
            return;
        _light.Color = color;
        SetLight(TickLight);
    }

    private IEnumerator ShineOn(ZenkInventoryItemDefinition won)
    {
        Flash(Inventory.GetItemColor(won));
        for (var time = 0f; time < SecondsOfLight; time += Time.Delta)
        {
            // Rises from 0.25 by 5 per second, so it reaches the limit of 1 after 0.15 seconds and
            // is renewed at that strength until the time is up. Setting it every frame counters
            // the fading in OnFrame.
            SetLight(MathF.Min(1, TickLight + time * LightFading));
            yield return null;
        }
    }

    private void SetLight(float strength)
    {
        if (_light == null)
            return;
        _light.Alpha = strength;
        // Moves the light horizontally to the middle cell with every change of strength, and keeps
        // its height.
        _light.CanvasRect.AnchoredPosition = _light.CanvasRect.AnchoredPosition with { X = _rouletteView.CenterOffset };
    }

    protected override void OnFrame()
    {
        // Takes away a share of the remaining light per frame. At 0.02 seconds per frame the share
        // is a tenth, so 0.25 becomes 0.225.
        if (_light != null)
            SetLight(Maths.Lerp(_light.Alpha, 0, LightFading * Time.Delta));
    }
}
