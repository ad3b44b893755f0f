namespace Korvanth.Engine;

public enum IkLimb
{
    LeftHand,
    RightHand,
    LeftFoot,
    RightFoot,
}

/// <summary>The target of a hand or foot for one frame.</summary>
/// <param name="Hint">The point towards which the elbow or knee bends.</param>
internal readonly record struct IkGoal(Matrix4x4 Place, float Weight, Vector3? Hint)
{
    public void Pull(ref Matrix4x4 end)
    {
        if (Weight <= 0)
            return;
        var at = Vector3.Lerp(end.Translation, Place.Translation, Weight);
        var turn = Quaternion.Slerp(Quaternion.CreateFromRotationMatrix(end), Quaternion.CreateFromRotationMatrix(Place), Weight);
        end = Matrix4x4.CreateFromQuaternion(turn);
        end.Translation = at;
    }
}
