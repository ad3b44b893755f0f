namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Turns an object while the mouse button is held. It keeps its rotation afterwards.</summary>
public sealed class InspectRotation : Component
{
    /// <summary>Degrees for each unit of mouse movement.</summary>
    [Field]
    private float _rotationRate = 3;

    public Transform? Target { get; set; }

    protected override void OnFrame()
    {
        if (Target == null || !Input.MouseHeld(0))
            return;
        var turn = new Vector3(Input.Axis("Mouse Y"), -Input.Axis("Mouse X"), 0) * _rotationRate;
        Target.Rotation = Maths.Euler(turn) * Target.Rotation;
    }
}
