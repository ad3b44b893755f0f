namespace Korvanth.Vashmere.Controls;

public enum FingerPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

/// <summary>A finger on the screen, or the mouse. All zones share the object.</summary>
public sealed class TouchPoint
{
    /// <summary>In pixels from the lower left corner.</summary>
    public Vector3 position;
    public float startTime;
    public FingerPhase phase;

    /// <summary>-1 for the mouse.</summary>
    public int fingerId = -1;

    /// <summary>A unique id. It is never reused.</summary>
    public int id = -1;

    /// <summary>Whether no other zone can take it in this frame.</summary>
    public bool blocked;

    /// <summary>The rectangle of the controls. Positions are relative to its pivot.</summary>
    public CanvasRect area = null!;

    /// <summary>The number of zones that have taken it in this frame.</summary>
    public int rank;

    public bool IsOver => phase is FingerPhase.Ended or FingerPhase.Canceled;

    /// <summary>Returns the position relative to the area's pivot, as a fraction of the screen.</summary>
    public Vector3 GetViewportOffset() => new(position.X / Screen.Width - area.Pivot.X, position.Y / Screen.Height - area.Pivot.Y, 0);

    /// <summary>Returns the position relative to the area's pivot, in units of the area.</summary>
    public Vector3 GetAreaOffset() => GetViewportOffset() * new Vector3(area.Rect.Width, area.Rect.Height, 0);

    public TouchPoint Clone() => (TouchPoint)MemberwiseClone();
}
