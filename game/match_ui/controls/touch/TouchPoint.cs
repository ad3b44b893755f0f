namespace Korvanth.Vashmere.Controls;

public enum FingerPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

/// <summary>A finger on the screen, or the mouse. All zones share it.</summary>
public sealed class TouchPoint
{
    /// <summary>Pixels from the lower left corner.</summary>
    public Vector3 position;
    public float startTime;
    public FingerPhase phase;

    /// <summary>-1 for the mouse.</summary>
    public int fingerId = -1;

    /// <summary>Unique for each touch.</summary>
    public int id = -1;

    /// <summary>No other zone may use the finger in this frame.</summary>
    public bool blocked;

    /// <summary>The rectangle of all controls. Positions are relative to its pivot.</summary>
    public CanvasRect area = null!;

    /// <summary>The number of zones that use the finger in this frame.</summary>
    public int rank;

    public bool IsOver => phase is FingerPhase.Ended or FingerPhase.Canceled;

    /// <summary>As a share of the screen.</summary>
    public Vector3 GetViewportOffset() => new(position.X / Screen.Width - area.Pivot.X, position.Y / Screen.Height - area.Pivot.Y, 0);

    /// <summary>In units of the area.</summary>
    public Vector3 GetAreaOffset() => GetViewportOffset() * new Vector3(area.Rect.Width, area.Rect.Height, 0);

    public TouchPoint Clone() => (TouchPoint)MemberwiseClone();
}
