namespace Korvanth.Vashmere.Player.Test;

/// <summary>Adds a visible character to a bare skeleton in a test scene. It gets coarser with its distance from the camera.</summary>
public sealed class TestPerson : LodGroup
{
    /// <summary>The character: "Guard" or "Raider".</summary>
    [Field]
    private string _character = "Guard";

    [Field]
    private string _skin = "Harbour";

    private SkinnedRenderer _body = null!;

    protected override void OnCreated()
    {
        _body = GetComponentInChildren<SkinnedRenderer>()!;
        _body.Material = PlayerAssets.LoadCharacterMaterial(_character, _skin, shaderDetail: 2);
        SetLevel(Quality.MaxLod);
    }

    protected override void OnFrame()
    {
        if (Camera.Main.IfAlive() is { } camera)
            SelectByDistance(Vector3.Distance(camera.Transform.Position, Transform.Position));
    }

    protected override void ApplyLevel(int level)
    {
        if (_body.Mesh == null || level != CurrentLevel)
            _body.Mesh = PlayerAssets.LoadCharacterMesh(_character, _skin, level);
    }
}
