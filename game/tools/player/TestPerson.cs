namespace Korvanth.Vashmere.Player.Test;

/// <summary>Adds a visible character to a bare skeleton in a test scene.</summary>
public sealed class TestPerson : Component
{
    /// <summary>The character: "Guard" or "Raider".</summary>
    [Field]
    private string _character = "Guard";

    [Field]
    private string _skin = "Harbour";

    protected override void OnCreated()
    {
        var body = GetComponentInChildren<SkinnedRenderer>()!;
        body.Mesh = PlayerAssets.LoadCharacterMesh(_character, _skin, Quality.MaxLod);
        body.Material = PlayerAssets.LoadCharacterMaterial(_character, _skin, shaderDetail: 2);
    }
}
