/*
 * Draws one StickerPoint for each place on a weapon and reports the player's choice through
 * callbacks. Initialize has to run first, because it builds the points and wires the buttons.
 * ShowStick or ShowUnstick then stores the stickers, the click sound and the mode, which is held
 * in _sticker. A selection by click or by code ends in SelectPoint, which redraws the points and
 * raises PointSelected; the apply and clean buttons later send the selected position to their
 * request callback.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Lets the player choose the place for a sticker, or the sticker to remove.</summary>
public sealed class StickerApplyControl : View
{
    [Field]
    private StickerPoint _stickerPoint = null!;

    [Field]
    private ButtonEx _applyButton = null!;

    [Field]
    private ButtonEx _cleanButton = null!;

    [Field]
    private ButtonEx _cancelButton = null!;

    private StickerPoint[] _points = [];
    private Dictionary<byte, StickerDefinition> _stickers = [];

    /// <summary>The sticker to add. Null while the player removes one.</summary>
    private StickerDefinition? _sticker;
    /// <summary>
    /// Hide and ShowUnstick leave the old value here. In removal mode the disabled button keeps
    /// Request from using it before a new selection.
    /// </summary>
    private StickerPoint? _selected;
    private Action? _clickSound;

    // These receive the chosen place, from 1.
    public Action<byte>? StickRequested { get; set; }
    public Action<byte>? UnstickRequested { get; set; }
    public Action<byte>? PointSelected { get; set; }

    /// <summary>Runs when the player cancels.</summary>
    public Action? Cancelled { get; set; }

    public void Initialize()
    {
        _points = new ViewPool<StickerPoint>(_stickerPoint, InventoryManager.StickerMaxCount).GetMany(InventoryManager.StickerMaxCount);
        // Places count from 1 and the array from 0, so _points[0] gets position 1.
        for (var i = 0; i < _points.Length; i++)
            (_points[i].Position, _points[i].Clicked) = ((byte)(i + 1), SelectPoint);
        // The lambdas read the callback properties at the click, so the owner may assign them
        // after Initialize.
        _applyButton.Clicked += () => Request(StickRequested);
        _cleanButton.Clicked += () => Request(UnstickRequested);
        _cancelButton.Clicked += () => Cancelled?.Invoke();
    }

    private void Request(Action<byte>? request)
    {
        _clickSound?.Invoke();
        request?.Invoke(_selected!.Position);
    }

    /// <summary>Lets the player add a sticker. The first free place is selected.</summary>
    public void ShowStick(Dictionary<byte, StickerDefinition> properties, StickerDefinition sticker)
    {
        ArgumentNullException.ThrowIfNull(sticker);
        ArgumentNullException.ThrowIfNull(properties);
        (_stickers, _sticker, _clickSound) = (properties, sticker, SoundManager.Instance.PlayStickSticker);
        // Has to come before SelectPoint, which reads the mode from the clean button's active
        // state.
        SetButtons(isSticking: true);
        Show();
        // With stickers at 1 and 2 this selects 3. If all places are taken it falls back to the
        // first, and the sticker there would be replaced.
        SelectPoint(_points.FirstOrDefault(point => !properties.ContainsKey(point.Position)) ?? _points[0]);
    }

    /// <summary>Lets the player remove a sticker. The button is disabled until they have selected one.</summary>
    public void ShowUnstick(Dictionary<byte, StickerDefinition> properties)
    {
        ArgumentNullException.ThrowIfNull(properties);
        (_stickers, _sticker, _clickSound) = (properties, null, SoundManager.Instance.PlayUnStickSticker);
        SetButtons(isSticking: false);
        _cleanButton.Interactable = false;
        Show();
        RefreshPoints();
    }

    private void SetButtons(bool isSticking)
    {
        _applyButton.SceneObject.SetActive(isSticking);
        _cleanButton.SceneObject.SetActive(!isSticking);
    }

    private void RefreshPoints()
    {
        foreach (var point in _points)
        {
            point.SetChosen(false);
            if (_stickers.TryGetValue(point.Position, out var sticker))
                point.SetSticker(sticker, highlighted: false);
            else
                point.Clear();
        }
    }

    /// <summary>
    /// The position must lie between 1 and the number of points; 0 would give index -1 and throw.
    /// </summary>
    public void SelectPoint(byte position) => SelectPoint(_points[position - 1]);

    private void SelectPoint(StickerPoint point)
    {
        // Wipes the mark and the highlighted sticker of the previous selection, which would
        // otherwise stay visible.
        RefreshPoints();
        _selected = point;
        point.SetChosen(true);
        var isTaken = _stickers.TryGetValue(point.Position, out var there);
        // The sticker to add wins over the one already there. An empty place in removal mode has
        // neither and stays clear.
        if ((_sticker ?? there) is { } shown)
            point.SetSticker(shown, highlighted: true);
        if (_sticker != null && _applyButton.Label != null)
            _applyButton.Label.Text = isTaken ? "Replace" : Texts.Get("Inventory/StickSticker");
        if (_cleanButton.SceneObject.ActiveSelf)
            _cleanButton.Interactable = isTaken;
        PointSelected?.Invoke(point.Position);
    }

    public override void Hide()
    {
        // The dictionary came from the caller, so it is replaced by a new one and not emptied.
        base.Hide();
        (_stickers, _sticker) = ([], null);
        foreach (var point in _points)
            point.Clear();
    }
}
