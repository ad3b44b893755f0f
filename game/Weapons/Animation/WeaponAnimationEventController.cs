namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Lets a weapon's move be heard at its moments, shows and hides parts while it lasts, and lets an empty magazine fall. What happens here
/// is also kept for the other clients, where the same component repeats it when their time has come.
/// </summary>
public sealed class WeaponAnimationEventController : Inventory.Controller
{
    private const int KeptEvents = 3;

    /// <summary>In seconds.</summary>
    private const float LatestSound = 0.1f;

    private readonly TimedEventBuffer<TimedEventMessage<BytePayload>> _buffer;
    private WeaponSoundController _sound = null!;
    private MagazineController? _emptyMagazine;

    public WeaponAnimationEventController() => _buffer = new(KeptEvents, LatestSound, OnEventDue);

    public override void Initialize(WeaponSetup setup)
    {
        base.Initialize(setup);
        _sound = this.GetRequireComponent<WeaponSoundController>();
    }

    /// <summary>What has not been heard yet belongs to something that is over.</summary>
    public void Reset()
    {
        _buffer.Clear();
        // The hands do something else now.
        if (_emptyMagazine != null)
            ThrowMagazine();
    }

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
            Repeat(heard.eventType);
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

    private void OnEventDue(TimedEventMessage<BytePayload> heard) => Repeat((WeaponEventType)heard.kind);

    private void Repeat(WeaponEventType moment)
    {
        if (moment == WeaponEventType.MagazineAttachHand)
        {
            _emptyMagazine = CopyMagazine();
            _emptyMagazine.IfAlive()?.Grasp(BipedMap.LeftHand!);
            return;
        }
        // A message may be lost: by the next moment the hand has let go in any case.
        if (moment == WeaponEventType.MagazineThrow || _emptyMagazine != null)
            ThrowMagazine();
        if (moment != WeaponEventType.MagazineThrow)
            PlayEventSound(moment);
    }

    /// <summary>Null if nobody sees the gun.</summary>
    private MagazineController? CopyMagazine() =>
        WeaponMap.GetPart(WeaponPart.Magazine1) is { Active: true } part
        && part.GetComponent<MeshRenderer>() is { Enabled: true, Mesh: not null } magazine
            ? MagazineController.Copy(magazine)
            : null;

    /// <summary>Where no hand has taken it, it slips out of the gun by itself.</summary>
    private void ThrowMagazine()
    {
        var magazine = _emptyMagazine != null ? _emptyMagazine : CopyMagazine();
        magazine.IfAlive()?.Throw();
        _emptyMagazine = null;
    }

    public TimedEventMessage<BytePayload>[] TakeOutgoingEvents() => _buffer.TakeOutgoing();

    public void ReceiveEvents(TimedEventMessage<BytePayload>[] events) => _buffer.Receive(events);

    public void UpdateEvents(float time) => _buffer.Advance(time);
}
