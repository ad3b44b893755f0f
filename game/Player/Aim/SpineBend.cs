namespace Korvanth.Vashmere.Player;

/// <summary>
/// Rotates a finished pose so that it points where the player looks. Both spine bones take half of the rotation, then the head follows the
/// weapon. All rotations are in world space.
/// </summary>
public struct SpineBend
{
    /// <summary>The fraction of the roll that the lower bone takes.</summary>
    private const float LowerRoll = 0.8f;

    public Quaternion Lower;
    public Quaternion Upper;

    /// <summary>The weapon's direction. It moves with the upper bone.</summary>
    public Quaternion Weapon;

    private readonly Vector3 _up;

    public SpineBend(Quaternion lower, Quaternion upper, Quaternion weapon, Vector3 up) =>
        (Lower, Upper, Weapon, _up) = (lower, upper, weapon, up);

    /// <summary>Returns how far the weapon has to turn for a view direction, in degrees, within the limits of the spine.</summary>
    /// <param name="body">The rotation of the model.</param>
    public static Vector2 Angles(Vector3 look, Vector3 weapon, Vector3 body, float verticalClamp, float horizontalClamp)
    {
        return new(Angle(look.X, weapon.X, body.X, verticalClamp), Angle(look.Y, weapon.Y, body.Y, horizontalClamp));

        static float Angle(float look, float weapon, float body, float most)
        {
            var toBody = MathUtils.ShortestAngleDelta(body, weapon);
            return Math.Clamp(MathUtils.ShortestAngleDelta(look, weapon) - toBody, -most, most) + toBody;
        }
    }

    /// <param name="roll">The previous roll. The method returns the new one.</param>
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

    /// <summary>Turns both bones. The upper one moves with the lower one, and the weapon with the upper one.</summary>
    private void Turn(float lower, float upper, Vector3 axis)
    {
        Lower = Maths.AngleAxis(lower, axis) * Lower;
        var both = Maths.AngleAxis(lower + upper, axis);
        Upper = both * Upper;
        Weapon = both * Weapon;
    }

    /// <summary>Returns the rotation of a head that looks along the weapon.</summary>
    /// <param name="directive">The current view direction of the head.</param>
    /// <param name="offset">The rotation relative to the weapon, in degrees: pitch, yaw, roll.</param>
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
