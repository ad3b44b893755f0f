/*
 * Compares the contacts of dynamic bodies with those of the previous call and tells the components
 * on both sides what began, goes on or ended. Report raises a counter, and See stamps each
 * touching pair with it and queues the pair if there is something to tell. A pair with an older
 * stamp has ended. Hooks finds out which objects want such calls and makes them.
 */
using Jitter2.Dynamics;
using static Korvanth.Engine.Solids;

namespace Korvanth.Engine;

/// <summary>Notifies the objects of both colliders when bodies begin to touch, while they touch, and when they separate.</summary>
internal sealed class ContactReports
{
    private sealed class Touch
    {
        /// <summary>
        /// What the first and the second collider are told. Both are kept after the call, because
        /// OnContactEnd passes on the last description.
        /// </summary>
        public Contact One = null!,
            Other = null!;
        /// <summary>
        /// The value of _now when the pair was last seen. A pair stamped 7 that is missing in call
        /// 8 ends in call 8.
        /// </summary>
        public int SeenAt;
    }

    private readonly Dictionary<(Collider, Collider), Touch> _touches = [];
    private readonly List<(Collider, Collider)> _ended = [];
    private readonly List<(Collider One, Collider Other, Touch Touch, bool IsNew)> _due = [];
    private int _now;

    public void Report(List<BodyPart> bodies, Dictionary<ulong, Collider> byShape)
    {
        _now++;
        // Other kinds of bodies are skipped, since their contacts with a dynamic body are also
        // listed there.
        foreach (var part in bodies)
            if (part.Rigid is { MotionType: MotionType.Dynamic } rigid)
                foreach (var arbiter in rigid.Contacts)
                    See(arbiter, rigid.IsActive, byShape);
        foreach (var (pair, touch) in _touches)
            if (touch.SeenAt != _now)
                _ended.Add(pair);
        // The methods may destroy or disable objects, so they are called after all contacts are collected.
        foreach (var (one, other, touch, isNew) in _due)
        {
            Tell(
                one,
                touch.One,
                isNew ? static (c, contact) => c.OnContactBegin(contact) : static (c, contact) => c.OnContactStay(contact)
            );
            Tell(
                other,
                touch.Other,
                isNew ? static (c, contact) => c.OnContactBegin(contact) : static (c, contact) => c.OnContactStay(contact)
            );
        }
        _due.Clear();
        foreach (var pair in _ended)
        {
            var touch = _touches[pair];
            // Removed before the methods are called, so a later contact of the pair counts as new.
            _touches.Remove(pair);
            Tell(pair.Item1, touch.One, static (c, contact) => c.OnContactEnd(contact));
            Tell(pair.Item2, touch.Other, static (c, contact) => c.OnContactEnd(contact));
        }
        _ended.Clear();
    }

    private void See(Arbiter arbiter, bool isActive, Dictionary<ulong, Collider> byShape)
    {
        ref var data = ref arbiter.Handle.Data;
        if (data.UsageMask == 0)
            return;
        // Shapes that are no longer registered are skipped. Their pair gets no new stamp through
        // them and can end.
        if (!byShape.TryGetValue(data.Key.Key1, out var one) || !byShape.TryGetValue(data.Key.Key2, out var other))
            return;
        if (!Hooks.HasContacts(one) && !Hooks.HasContacts(other))
            return;
        var isNew = !_touches.TryGetValue((one, other), out var touch);
        // A pair can turn up twice in one call, through both of its bodies or through several
        // shapes. Only the first contact found is described.
        if (isNew)
            _touches[(one, other)] = touch = new Touch();
        else if (touch!.SeenAt == _now)
            return;
        // The stamp comes before the check for sleep, so a resting pair gets no calls but does not
        // end either.
        touch!.SeenAt = _now;
        if (!isActive && !isNew)
            return; // asleep
        Describe(touch, one, other, arbiter, ref data);
        _due.Add((one, other, touch, isNew));
    }

    private static void Describe(Touch touch, Collider one, Collider other, Arbiter arbiter, ref ContactData data)
    {
        Span<ContactPoint> points = stackalloc ContactPoint[4];
        var count = 0;
        // The contact positions are relative to the first body, so its position is added to them.
        var center = V(arbiter.Body1.Position);
        // For bodies with continuous collision, the used contact points are stored in the upper half of the mask.
        var used = data.UsageMask | data.UsageMask >> 4;
        // The normal of the library points from the first to the second body.
        Take(ref data.Contact0, ContactData.MaskContact0, used, points);
        Take(ref data.Contact1, ContactData.MaskContact1, used, points);
        Take(ref data.Contact2, ContactData.MaskContact2, used, points);
        Take(ref data.Contact3, ContactData.MaskContact3, used, points);
        var middle = Vector3.Zero;
        foreach (var point in points[..count])
            middle += point.Point / count;
        // The speed of the other collider as seen from the first. If the first rests and the other
        // falls at 5, the first is told -5 in Y and the other +5.
        var velocity = VelocityAt(other, middle) - VelocityAt(one, middle);
        var mine = new ContactPoint[count];
        // The normals are turned round for the first collider, so on both sides they point towards
        // the collider that is told.
        for (int i = 0; i < count; i++)
            mine[i] = points[i] with { Normal = -points[i].Normal };
        touch.One = new Contact(other, velocity, mine);
        // The points lie on the stack, so they are copied to an array that can outlive this
        // method.
        touch.Other = new Contact(one, -velocity, points[..count].ToArray());

        // Raises the outer count only for used contacts, so the points lie without gaps at the
        // start of the span. A mask of 0x20 has become 0x22 by now, so its lower half can be
        // tested.
        void Take(ref ContactData.Contact contact, uint mask, uint used, Span<ContactPoint> into)
        {
            if ((used & mask) != 0)
                into[count++] = new ContactPoint(center + V(contact.RelativePosition1), V(contact.Normal));
        }
    }

    /// <summary>The velocity before the contact.</summary>
    private static Vector3 VelocityAt(Collider collider, Vector3 point)
    {
        // A collider without a body, or whose body has no rigid body, counts as resting.
        if (collider.Part?.Owner?.Part is not { Rigid: { } rigid } part)
            return Vector3.Zero;
        // The turning adds the cross product with the arm from the centre of mass: 2 radians per
        // second around Y at 1 metre along X add -2 in Z.
        return part.VelocityBefore + Vector3.Cross(part.AngularVelocityBefore, point - V(rigid.Position));
    }

    /// <summary>
    /// Asks again whether the collider listens, because only one of the pair may do so and an
    /// earlier call may have destroyed it.
    /// </summary>
    private static void Tell(Collider to, Contact contact, Action<Component, Contact> hook)
    {
        if (Hooks.HasContacts(to))
            Hooks.Call(to.SceneObject, contact, hook);
    }
}

/// <summary>Calls the contact methods on all components of an object, including disabled ones.</summary>
internal static class Hooks
{
    public static bool HasContacts(Collider collider) => Has(collider, static k => k.HasContacts);

    public static bool HasTriggers(Collider collider) => Has(collider, static k => k.HasTriggers);

    private static bool Has(Collider collider, Func<ComponentKind, bool> wanted)
    {
        if (collider.IsGone)
            return false;
        foreach (var component in collider.SceneObject.Components)
            if (wanted(component.Kind))
                return true;
        return false;
    }

    public static void Call<T>(SceneObject o, T what, Action<Component, T> hook)
    {
        if (o.IsGone || !o.Active || o.IsDoomed)
            return;
        // The count is read again in each round, because a called method may change the
        // components.
        for (int i = 0; i < o.Components.Count; i++)
        {
            var component = o.Components[i];
            // Serves contacts and triggers alike, so the hook also reaches components that only
            // have methods of the other sort.
            if (component.IsCreated && (component.Kind.HasContacts || component.Kind.HasTriggers))
                try
                {
                    hook(component, what);
                }
                catch (Exception failure)
                {
                    // A failure is logged with its component, and the remaining components still
                    // get their call.
                    EngineLog.Exception(failure, component);
                }
        }
    }
}
