using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>
/// A moving strip of items, shown while a case is opened. It runs at full speed until the backend has answered, then slows down until the
/// player's item is in the middle. The component is enabled while the strip moves.
/// </summary>
public sealed class RouletteView : View
{
    private const int CellCount = 7;
    private const int Center = CellCount / 2;
    private static readonly Log _log = Log.GetLogger(nameof(RouletteView));

    [Field]
    private CanvasRect _layoutTransform = null!;

    [Field]
    private InventoryItemView _itemTemplate = null!;

    /// <summary>How the strip slows down: the remaining distance over the elapsed time, both from 0 to 1.</summary>
    [Field]
    private Curve _speedCurve = new();

    /// <summary>The strip's start position. It returns here each time it has moved by one cell.</summary>
    [Field]
    private float _startX;

    /// <summary>The position at which the strip has moved by one cell.</summary>
    [Field]
    private float _endX;

    /// <summary>The leftmost position at which the strip can start to slow down. Further left, it would stop between two cells.</summary>
    [Field]
    private float _borderEndX;

    /// <summary>The shortest time that the strip needs to stop, in seconds.</summary>
    [Field]
    private float _cycleMinTime = 5;

    [Field]
    private float _cycleMaxTime = 6;

    private readonly InventoryItemView[] _cells = new InventoryItemView[CellCount];
    private ZenkInventoryItemDefinition[] _items = [];
    private Color _cellPanelColor;
    private Color _cellImageColor;
    private bool _isFree;
    private int _index;
    private float _stride;
    private float _distance;
    private float _travelled;
    private float _elapsed;
    private float _duration = 3;

    /// <summary>Runs when another item reaches the middle, with the colour of its rarity.</summary>
    public Action<Color>? Ticked { get; set; }

    /// <summary>The distance of the middle cell from the centre of the view.</summary>
    public float CenterOffset => _layoutTransform.LocalPosition.X;

    protected override void OnCreated()
    {
        _cellImageColor = _itemTemplate.PreviewRawImage.Color;
        _cellPanelColor = _itemTemplate.PanelColor;
        _itemTemplate.SetName("");
        _cells[0] = _itemTemplate;
        for (var i = 1; i < CellCount; i++)
            _cells[i] = Clone(_itemTemplate, _layoutTransform);
        _stride = MathF.Abs(_startX) + MathF.Abs(_endX);
        MoveTo(0);
        Enabled = false;
    }

    public bool IsSpinning() => Enabled;

    /// <summary>Stops the strip and removes its items.</summary>
    public void Reset()
    {
        foreach (var cell in _cells)
        {
            (cell.PreviewRawImage.Color, cell.PreviewRawImage.Texture, cell.PanelColor) = (_cellImageColor, null, _cellPanelColor);
            cell.SetName("");
        }
        MoveTo(0);
        Enabled = false;
    }

    /// <summary>Shows the first items while the strip stands still.</summary>
    public void Show(IReadOnlyList<ZenkInventoryItemDefinition> items)
    {
        for (var i = 0; i < Math.Min(CellCount, items.Count); i++)
            Show(_cells[i], items[i]);
    }

    /// <summary>Starts the strip. It runs until <see cref="StopAt"/> is called.</summary>
    public void StartSpin(ZenkInventoryItemDefinition[] items)
    {
        ArgumentNullException.ThrowIfNull(items);
        (_items, _isFree, _index) = (items, true, 1 - CellCount);
        _duration = Rand.Range(_cycleMinTime, _cycleMaxTime);
        Enabled = true;
        _distance = _stride * (items.Length - 1);
        RefreshCells();
    }

    /// <summary>Slows the strip down until the result is in the middle. The routine ends then.</summary>
    public IEnumerator StopAt(ZenkInventoryItemDefinition[] items, ZenkInventoryItemDefinition result)
    {
        ArgumentNullException.ThrowIfNull(items);
        ArgumentNullException.ThrowIfNull(result);
        _items = BuildStopStrip(items);
        _items[^(Center + 1)] = result;
        (_index, _isFree) = (1 - CellCount, false);
        if (_layoutTransform.LocalPosition.X <= _borderEndX)
            MoveTo(_borderEndX);
        (_travelled, _elapsed) = (0, 0);
        RefreshCells();
        while (Enabled)
            yield return null;
    }

    /// <summary>Puts the visible items before the new ones, so that the strip does not jump.</summary>
    private ZenkInventoryItemDefinition[] BuildStopStrip(ZenkInventoryItemDefinition[] items)
    {
        var strip = new List<ZenkInventoryItemDefinition>();
        for (var i = _index; i < _index + CellCount; i++)
            if (i >= 0)
                strip.Add(_items[i % _items.Length]);
        return [.. strip.Concat(items).Take(items.Length)];
    }

    protected override void OnFrame()
    {
        if (!_isFree && _elapsed > _duration)
        {
            Enabled = false;
            return;
        }
        var step = NextStep();
        _log.Debug($"{step / Time.Delta} ({_isFree})");
        MoveTo(_layoutTransform.LocalPosition.X - step);
        while (_layoutTransform.LocalPosition.X < _endX)
        {
            SoundManager.Instance.PlayOpenCaseCheek();
            _index = (_index + 1) % _items.Length;
            MoveTo(_startX + _layoutTransform.LocalPosition.X - _endX);
            RefreshCells();
            Ticked?.Invoke(_cells[Center].PanelColor);
        }
    }

    private float NextStep()
    {
        if (_isFree)
            return _distance - _distance * _speedCurve.Evaluate(Time.Delta / _duration);
        _elapsed += Time.Delta;
        var travel = _distance - _distance * _speedCurve.Evaluate(MathF.Min(_elapsed, _duration) / _duration);
        var step = MathF.Min(travel, _distance) - _travelled;
        _travelled += step;
        return step;
    }

    private void MoveTo(float x) => _layoutTransform.LocalPosition = new(x, 0, 0);

    private void RefreshCells()
    {
        for (var i = Math.Max(0, -_index); i < CellCount; i++)
            Show(_cells[i], _items[(_index + i) % _items.Length]);
    }

    private static void Show(InventoryItemView cell, ZenkInventoryItemDefinition item)
    {
        cell.BindDefinition(item);
        cell.PreviewRawImage.Color = Color.White;
    }
}
