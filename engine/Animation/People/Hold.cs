using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Animation;

/// <summary>
/// How a weapon is held: the positions of hands and parts relative to the weapon, and the poses from which every clip starts. A position of
/// a hand is written as "position; direction of the palm; direction of the thumb".
/// </summary>
public sealed class Hold : DataAsset, IConstantAsset, IAfterLoad
{
    /// <summary>The centre of the closed right hand, relative to the wrist.</summary>
    public static readonly Vector3 Held = new(-0.036f, 0, 0.072f);

    public Vector3[] Right = [];

    /// <summary>Empty for weapons that need only one hand.</summary>
    public Vector3[] Left = [];
    public Vector3[] Magazine = [];
    public Vector3[] Bolt = [];
    public Vector3[] RightBolt = [];
    public Vector3 Butt;
    public Vector3 Sight;
    public Vector3 Muzzle;

    /// <summary>The distance between eye and sight while aiming.</summary>
    public float SightDistance = 0.24f;
    public HandShape Fingers = HandShape.Trigger;

    /// <summary>Whether the left thumb points away from its hand (1) or along its fingers (0), while that hand holds the weapon.</summary>
    public float LeftThumb = 1;

    /// <summary>Seconds for taking the weapon in hand, a magazine and a single shell. 0 for the length of the clip.</summary>
    public float DrawTime;
    public float ReloadTime;

    /// <summary>For other players, relative to the neck.</summary>
    public HeldPose Third = new();

    /// <summary>For the first-person view, relative to the eye.</summary>
    public HeldPose First = new();

    private Shared<(Clip Clip, bool InFirstPerson), HeldClip> _clips = null!;

    internal float[] ThirdRow { get; private set; } = [];
    internal float[] FirstRow { get; private set; } = [];

    /// <summary>The aiming pose. It is computed, because the sight is always in the centre of the view.</summary>
    internal float[] SightedRow { get; private set; } = [];

    internal bool NeedsTwoHands => Left.Length > 0;
    internal Matrix4x4 RightGrip { get; private set; }
    internal Matrix4x4 LeftGrip { get; private set; }
    internal Matrix4x4 OnMagazine { get; private set; }
    internal Matrix4x4 OnBolt { get; private set; }
    internal Matrix4x4 RightOnBolt { get; private set; }

    public void AfterLoad()
    {
        RightGrip = Wrist(Right, false);
        LeftGrip = Wrist(Left, true);
        OnMagazine = Wrist(Magazine, true);
        OnBolt = Wrist(Bolt, true);
        RightOnBolt = Wrist(RightBolt, false);
        ThirdRow = Row(Third);
        FirstRow = Row(First);
        SightedRow = [.. FirstRow];
        var sighted = new Vector3(0, 0, SightDistance) - Sight;
        sighted.CopyTo(SightedRow, Handle.Weapon);
        SightedRow.AsSpan(Handle.Weapon + 3, 3).Clear();
        _clips = new(key => new HeldClip(key.Clip, this, key.InFirstPerson));
    }

    /// <summary>The clip for this weapon, created on first use.</summary>
    internal HeldClip Play(Clip clip, bool inFirstPerson) => _clips[(clip, inFirstPerson)];

    /// <summary>The factor for the speed of a clip, so that it lasts as long as the weapon needs.</summary>
    public float SpeedOf(Clip clip)
    {
        var time =
            clip.Lasts == WeaponTime.Draw ? DrawTime
            : clip.Lasts == WeaponTime.Reload ? ReloadTime
            : 0;
        return time > 0 ? clip.Length / time : 1;
    }

    private static Matrix4x4 Wrist(Vector3[] place, bool left)
    {
        if (place.Length == 0)
            return Matrix4x4.Identity;
        if (place.Length != 3)
            throw new FormatException("the place of a hand is written \"place; towards the palm's side; towards the thumb\"");
        var palm = place[1].Unit();
        var fingers = Vector3.Cross(palm, place[2]).Unit();
        var wrist = Place.Of(palm, Vector3.Cross(fingers, palm), fingers, default);
        wrist.Translation = place[0] - Joints.Side(Held, left).Direction(wrist);
        return wrist;
    }

    private float[] Row(HeldPose pose)
    {
        var row = new float[Handle.Count];
        row[Handle.LeftOn + Array.IndexOf(Hands.LeftPlaces, NeedsTwoHands ? HandPlace.Grip : HandPlace.Free)] = 1;
        row[Handle.RightOn] = 1;
        row[Handle.Shown] = 1;
        row[Handle.Ride] = 0.35f;
        Hands.Closed(NeedsTwoHands ? HandShape.Grip : HandShape.Rest).CopyTo(row, Handle.LeftHand);
        Hands.Closed(Fingers).CopyTo(row, Handle.RightHand);
        pose.Weapon.CopyTo(row, Handle.Weapon);
        pose.Turn.CopyTo(row, Handle.Weapon + 3);
        pose.Rest.CopyTo(row, Handle.Rest);
        pose.Chest.CopyTo(row, Handle.Twist);
        pose.Head.CopyTo(row, Handle.Twist + 3);
        return row;
    }
}

/// <summary>The resting pose of a weapon.</summary>
public sealed class HeldPose
{
    public Vector3 Weapon;
    public Vector3 Turn;

    /// <summary>The position of the left hand for weapons that need only one.</summary>
    public Vector3 Rest;

    /// <summary>The rotation of chest and head.</summary>
    public Vector3 Chest;
    public Vector3 Head;

    /// <summary>The factor for all movements. Other players would not see small ones.</summary>
    public float Scale = 1;
}
