namespace Korvanth.Engine;

/// <summary>Shows a mesh without bones.</summary>
public class MeshRenderer : Renderer
{
    public override Box Bounds => Mesh == null ? new(Transform.Position, Vector3.Zero) : Moved(Mesh.Bounds, Transform.WorldMatrix);
}
