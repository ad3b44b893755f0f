/*
 * Draws the steps between a player's sequence numbers as a line that moves along X. Init must run
 * first, because it allocates the ring of points; Assign and Release then mark the view as taken
 * or free. AddSequence overwrites the oldest point with a new one at X 0, and OnFrame shifts the
 * points and rebuilds the line.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>A graph of the gaps between one player's snapshots. It is ten units high for each number by which they differ.</summary>
public sealed class NetworkGraphView : Component
{
    private const float UnitsPerStep = 10;
    private const float Highest = 100;
    private const float UnitsPerSecond = 200;
    private const int ScaleNumbers = 10;

    [Field]
    private int _graphCapacity = 64;

    [Field]
    private Polyline _line = null!;

    [Field]
    private Label? _playerName;

    [Field]
    private Label _scaleNumber = null!;

    private Vector2[] _points = [];
    private int _next;
    private int _lastSequence;

    public bool IsFree { get; private set; } = true;

    public void Init()
    {
        _points = new Vector2[_graphCapacity];
        for (var number = 1; number < ScaleNumbers; number++)
        {
            var label = Clone(_scaleNumber, _scaleNumber.Transform.Parent);
            label.Text = $"{number}";
            // The labels count skipped numbers: a step from 7 to 10 is drawn 30 high, level with
            // the label 2.
            label.CanvasRect.AnchoredPosition = new(0, UnitsPerStep * (number + 1));
        }
        _scaleNumber.Text = "0";
        _scaleNumber.CanvasRect.AnchoredPosition = new(0, UnitsPerStep);
    }

    public void Assign(string name)
    {
        SceneObject.SetActive(true);
        if (_playerName != null)
            _playerName.Text = name;
        IsFree = false;
    }

    public void Release()
    {
        SceneObject.SetActive(false);
        _lastSequence = 0;
        Array.Fill(_points, new(0, -_line.CanvasRect.Rect.Height));
        IsFree = true;
    }

    public void AddSequence(int sequence)
    {
        // The next number in order gives 10, a repeated or lower one 0, and a step of ten or more
        // 100.
        PushPoint(Math.Clamp((sequence - _lastSequence) * UnitsPerStep, 0, Highest));
        _lastSequence = sequence;
    }

    private void PushPoint(float height)
    {
        _points[_next] = new(0, height - _line.CanvasRect.Rect.Height);
        _next = (_next + 1) % _points.Length;
    }

    protected override void OnFrame()
    {
        var width = _line.CanvasRect.Rect.Width;
        _line.Points.Clear();
        // From oldest to newest.
        for (var i = 0; i < _points.Length; i++)
        {
            // The slot at _next is overwritten next, so it holds the oldest point. The reference
            // keeps the shift in the ring: a frame of 0.02 seconds adds 4 units, up to the width.
            ref var point = ref _points[(_next + i) % _points.Length];
            point.X = Math.Min(point.X + Time.Delta * UnitsPerSecond, width);
            _line.Points.Add(point);
        }
    }
}
