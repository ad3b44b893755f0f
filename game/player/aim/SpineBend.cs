namespace Korvanth.Vashmere.Player;

/// <summary>
/// Turns a finished pose so that it points where its player looks: both spine bones take half of the way each, the head then follows
/// the weapon. All rotations are those of the world.
/// </summary>
public struct SpineBend
{
    /// <summary>Of the whole roll, how much the lower bone takes.</summary>
    private const float LowerRoll = 0.8f;

    public Quaternion Lower;
    public Quaternion Upper;

    /// <summary>The weapon's direction, as it hangs on the upper bone.</summary>
    public Quaternion Weapon;

    private readonly Vector3 _up;

    public SpineBend(Quaternion lower, Quaternion upper, Quaternion weapon, Vector3 up) =>
        (Lower, Upper, Weapon, _up) = (lower, upper, weapon, up);

    /// <summary>Degrees by which the weapon has to turn for a look, as far as a spine can go.</summary>
    /// <param name="body">angles of the model, from which the spine bends</param>
    public static Vector2 Angles(Vector3 look, Vector3 weapon, Vector3 body, float verticalClamp, float horizontalClamp)
    {
        return new(Angle(look.X, weapon.X, body.X, verticalClamp), Angle(look.Y, weapon.Y, body.Y, horizontalClamp));

        static float Angle(float look, float weapon, float body, float most)
        {
            var toBody = MathUtils.ShortestAngleDelta(body, weapon);
            return Math.Clamp(MathUtils.ShortestAngleDelta(look, weapon) - toBody, -most, most) + toBody;
        }
    }

    /// <param name="roll">what the spine rolled the last time; returns what it rolls now</param>
    public float Turn(Vector2 angles, float roll)
    {
        Turn(angles.Y * 0.5f, angles.Y * 0.5f, _up);
        var frame = Maths.EulerAngles(Maths.LookRotation(Forward));
        Turn(angles.X * 0.5f, angles.X * 0.5f, Vector3.Transform(Vector3.UnitX, Maths.Euler(frame.X, frame.Y, 0)));
        roll = Maths.LerpAngle(roll, MathUtils.ShortestAngleDelta(0, Maths.EulerAngles(Weapon).Z), 1);
        Turn(roll * LowerRoll, roll * (1 - LowerRoll), Forward);
        return roll;
    }

    private readonly Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Weapon);

    /// <summary>The upper bone hangs on the lower one and the weapon on the upper.</summary>
    private void Turn(float lower, float upper, Vector3 axis)
    {
        Lower = Maths.AngleAxis(lower, axis) * Lower;
        var both = Maths.AngleAxis(lower + upper, axis);
        Upper = both * Upper;
        Weapon = both * Weapon;
    }

    /// <summary>A head that looks along a weapon.</summary>
    /// <param name="directive">where the head looks now</param>
    /// <param name="offset">degrees by which it looks past the weapon: pitch, yaw, roll</param>
    public static Quaternion Face(Quaternion head, Quaternion directive, Quaternion weapon, Vector3 offset, Vector3 up)
    {
        var frame = Maths.LookRotation(Vector3.Transform(Vector3.UnitZ, weapon));
        var target = Maths.EulerAngles(weapon);
        Turn(MathUtils.ShortestAngleDelta(target.Y, Maths.EulerAngles(directive).Y) + offset.Y, up);
        Turn(MathUtils.ShortestAngleDelta(target.X, Maths.EulerAngles(directive).X) + offset.X, Vector3.Transform(Vector3.UnitX, frame));
        Turn(MathUtils.ShortestAngleDelta(target.Z, Maths.EulerAngles(directive).Z) + offset.Z, Vector3.Transform(Vector3.UnitZ, frame));
        return head;

        void Turn(float angle, Vector3 axis)
        {
            var by = Maths.AngleAxis(angle, axis);
            (head, directive) = (by * head, by * directive);
        }
    }
}
