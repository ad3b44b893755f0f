namespace Korvanth.Vashmere.Tools;

/// <summary>Watches somebody from outside, always from the same side.</summary>
public sealed class CharacterFollowCamera : Component
{
    private const float LookHeight = 1;

    public Transform? targetObject;

    /// <summary>Metres. A distance below 0 lies behind the player.</summary>
    public float relativeHeight;
    public float relativeDistance;

    /// <summary>Degrees about the upright axis.</summary>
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
