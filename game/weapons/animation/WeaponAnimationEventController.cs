namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Plays the sounds of a weapon's animation at their moments, and shows and hides parts during it. The events are also sent to other
/// clients, where the same component plays them.
/// </summary>
public sealed class WeaponAnimationEventController : Inventory.Controller
{
    private const int KeptEvents = 3;

    /// <summary>In seconds.</summary>
    private const float LatestSound = 0.1f;

    private readonly TimedEventBuffer<TimedEventMessage<BytePayload>> _buffer;
    private WeaponSoundController _sound = null!;

    public WeaponAnimationEventController() => _buffer = new(KeptEvents, LatestSound, OnEventDue);

    public override void Initialize(WeaponSetup setup)
    {
        base.Initialize(setup);
        _sound = this.GetRequireComponent<WeaponSoundController>();
    }

    /// <summary>Discards events that were not played in time.</summary>
    public void Reset() => _buffer.Clear();

    /// <param name="normalizedTime">The progress of the animation, as a multiple of its length.</param>
    /// <param name="time">On the player's own clock.</param>
    /// <param name="skipRecording">True to keep the sounds from other clients.</param>
    public void ProcessClip(WeaponAnimationClip clip, float normalizedTime, float deltaTime, float time, bool skipRecording)
    {
        foreach (var segment in clip.segmentsList)
            if (segment.startEventNT <= normalizedTime && normalizedTime <= segment.endEventNT)
                Show(segment.weaponPart, segment.actionType == WeaponAnimationSegment.SegmentAction.Enable);
        var from = normalizedTime - deltaTime * clip.clipSpeed / clip.clipDuration;
        foreach (var heard in clip.eventList)
        {
            if (heard.normalizedTime < from || heard.normalizedTime > normalizedTime)
                continue;
            PlayEventSound(heard.eventType);
            if (!skipRecording)
                _buffer.Add(new() { kind = (byte)heard.eventType, time = time });
        }
    }

    private void Show(WeaponPart part, bool shown)
    {
        if (WeaponMap.GetPart(part) is { } o && o.ActiveSelf != shown)
            o.SetActive(shown);
    }

    public void PlayEventSound(WeaponEventType eventType) => _sound.PlayEventSound(eventType);

    private void OnEventDue(TimedEventMessage<BytePayload> heard) => PlayEventSound((WeaponEventType)heard.kind);

    // ---- to and from other clients ----

    public TimedEventMessage<BytePayload>[] TakeOutgoingEvents() => _buffer.TakeOutgoing();

    public void ReceiveEvents(TimedEventMessage<BytePayload>[] events) => _buffer.Receive(events);

    public void UpdateEvents(float time) => _buffer.Advance(time);
}
