namespace Korvanth.Vashmere.Markers;

/// <summary>Shows on one kind of view what one kind of trigger knows.</summary>
public abstract class MarkerPresenter
{
    public abstract Type GetViewType();

    public abstract Type GetTriggerType();

    /// <summary>Every frame, for each sign that is shown.</summary>
    /// <param name="screenPosition">From the lower left corner of the marker area; z is the distance ahead.</param>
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
