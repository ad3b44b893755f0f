using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>
/// The strip of items that runs while a container is opened. It runs freely until the backend has answered, then slows down so that what
/// was won comes to rest in the middle. It is enabled while it moves.
/// </summary>
public sealed class RouletteView : View
{
    private const int CellCount = 7;
    private const int Center = CellCount / 2;
    private static readonly Log _log = Log.GetLogger("RouletteView");

    [Field]
    private CanvasRect _layoutTransform = null!;

    [Field]
    private InventoryItemView _itemTemplate = null!;

    /// <summary>The share of the way that is still ahead, over the time of the stop, both from 0 to 1.</summary>
    [Field]
    private Curve _speedCurve = new();

    /// <summary>Where the strip goes on after it has moved by one cell.</summary>
    [Field]
    private float _startX;

    /// <summary>Where it has moved by one cell.</summary>
    [Field]
    private float _endX;

    /// <summary>A stop begins no further left, so that the mark in the middle never points between two cells.</summary>
    [Field]
    private float _borderEndX;

    /// <summary>Seconds.</summary>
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

    /// <summary>Another item has come into the middle; with the colour of its rarity.</summary>
    public Action<Color>? Ticked { get; set; }

    /// <summary>How far the cell below the mark lies beside the middle.</summary>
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

    /// <summary>Without items in it, and still.</summary>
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

    /// <summary>Runs at full speed until <see cref="StopAt"/>; items come in from the right.</summary>
    public void StartSpin(ZenkInventoryItemDefinition[] items)
    {
        ArgumentNullException.ThrowIfNull(items);
        (_items, _isFree, _index) = (items, true, 1 - CellCount);
        _duration = Rand.Range(_cycleMinTime, _cycleMaxTime);
        Enabled = true;
        _distance = _stride * (items.Length - 1);
        RefreshCells();
    }

    /// <summary>Ends when the result stands in the middle.</summary>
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

    /// <summary>What is on the screen stays there, and the new items follow.</summary>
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
        _log.DebugFormat("{0} ({1})", step / Time.Delta, _isFree);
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
        for (var i = 0; i < CellCount; i++)
        {
            if (_index + i < 0)
                continue;
            _cells[i].BindDefinition(_items[(_index + i) % _items.Length]);
            _cells[i].PreviewRawImage.Color = Color.White;
        }
    }
}
