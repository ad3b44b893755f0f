namespace Korvanth.Vashmere.Tools;

/// <summary>A third-person camera that always looks from the same direction.</summary>
public sealed class CharacterFollowCamera : Component
{
    private const float LookHeight = 1;

    public Transform? targetObject;

    /// <summary>In metres. A negative distance is behind the player.</summary>
    public float relativeHeight;
    public float relativeDistance;

    /// <summary>In degrees about the vertical axis.</summary>
    public float angleY;

    public void SetTarget(Transform target) => targetObject = target;

    protected override void OnFrame()
    {
        if (targetObject == null)
            return;
        Transform.EulerAngles = new(0, angleY, 0);
        Transform.Position = targetObject.Position + Transform.Forward * relativeDistance + Transform.Up * relativeHeight;
        Transform.LookAt(targetObject.Position + new Vector3(0, LookHeight, 0));
    }
}
