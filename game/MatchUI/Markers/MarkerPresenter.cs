namespace Korvanth.Vashmere.Markers;

/// <summary>Updates one kind of marker view from one kind of trigger.</summary>
public abstract class MarkerPresenter
{
    public abstract Type GetViewType();

    public abstract Type GetTriggerType();

    /// <summary>Called every frame for each visible marker.</summary>
    /// <param name="screenPosition">Relative to the lower left corner of the marker area. z is the distance in front of the camera.</param>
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
