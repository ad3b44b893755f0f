namespace Korvanth.Vashmere.Controls;

public enum FingerPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

/// <summary>One finger on the screen, or the mouse in its place, as the zones of the controls share it.</summary>
public sealed class TouchPoint
{
    /// <summary>Pixels from the lower left corner.</summary>
    public Vector3 position;
    public float startTime;
    public FingerPhase phase;

    /// <summary>-1 for the mouse.</summary>
    public int fingerId = -1;

    /// <summary>Never used twice.</summary>
    public int id = -1;

    /// <summary>In this frame no further zone may take it.</summary>
    public bool blocked;

    /// <summary>The rectangle that the controls cover; places are counted from its pivot.</summary>
    public CanvasRect area = null!;

    /// <summary>How many zones have taken it in this frame.</summary>
    public int rank;

    public bool IsOver => phase is FingerPhase.Ended or FingerPhase.Canceled;

    /// <summary>In shares of the screen.</summary>
    public Vector3 GetViewportOffset() => new(position.X / Screen.Width - area.Pivot.X, position.Y / Screen.Height - area.Pivot.Y, 0);

    /// <summary>In units of the area.</summary>
    public Vector3 GetAreaOffset() => GetViewportOffset() * new Vector3(area.Rect.Width, area.Rect.Height, 0);

    public TouchPoint Clone() => (TouchPoint)MemberwiseClone();
}
