namespace Korvanth.Vashmere.Markers;

/// <summary>Updates the views of one kind of marker.</summary>
public abstract class MarkerPresenter
{
    public abstract Type GetViewType();

    public abstract Type GetTriggerType();

    /// <summary>Called every frame for each visible marker.</summary>
    /// <param name="screenPosition">From the lower left corner of the marker area. Z is the distance from the camera.</param>
    public abstract void Present(MarkerView markerView, MarkerTrigger markerTrigger, Vector3 screenPosition);
}

/// <inheritdoc/>
public abstract class MarkerPresenter<TView, TTrigger> : MarkerPresenter
    where TView : MarkerView
    where TTrigger : MarkerTrigger
{
    public sealed override Type GetViewType() => typeof(TView);

    public sealed override Type GetTriggerType() => typeof(TTrigger);

    public sealed override void Present(MarkerView markerView, MarkerTrigger markerTrigger, Vector3 screenPosition) =>
        Present((TView)markerView, (TTrigger)markerTrigger, screenPosition);

    protected abstract void Present(TView view, TTrigger trigger, Vector3 screenPosition);

    protected static float DistanceTo(TTrigger trigger, Vector3 position) =>
        Vector3.Distance(trigger.Camera.CachedTransform.Position, position);
}
