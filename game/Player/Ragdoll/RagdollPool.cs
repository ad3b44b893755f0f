/*
 * Builds and keeps the ragdolls of one team, grouped by skin. The constructor loads the shared
 * models and parameters and then starts the pool. A Skin holds the material for its ragdolls:
 * PrepareTemplate loads it and ResetInstance puts it on the model. RagdollManager owns one pool
 * per team and calls ReloadLods or RefreshAll when the video settings change.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Player;

/// <summary>A pool of a team's ragdolls. It has enough of each skin that none have to be created during the match.</summary>
public sealed class RagdollPool : KeyedObjectPool<string, RagdollController, RagdollPool.Skin, CharacterLodGroup>
{
    private const string DefaultTemplate = "Ragdoll/Ragdoll";

    private readonly PlayerCharacters _characters;
    private readonly BipedMap _characterModel;
    private readonly BipedMap _ragdollTemplate;
    private readonly RagdollSettings _settings;

    public RagdollPool(
        PlayerCharacters characters,
        int maxTeamSize,
        RagdollSettings settings,
        string? ragdollPath = null,
        string? characterPath = null
    )
    {
        _ragdollTemplate = ResourceLoader.Load<BipedMap>(ragdollPath ?? DefaultTemplate);
        _characterModel = PlayerAssets.LoadBipedTemplate(characterPath);
        ArgumentNullException.ThrowIfNull(characters);
        (_characters, _settings) = (characters, settings);
        Parameters = ResourceLoader.Load<RagdollParameters>("Ragdoll/RagdollParameters");
        // The number of ragdolls per skin, in whole numbers: a team of 5 with 4 skins gives 6 / 4
        // + 1 = 2. At least one skin is needed, or the division fails. Fields and Parameters have
        // to be set before, because the overrides below read them.
        Init((maxTeamSize + 1) / characters.Skins.Length + 1);
    }

    public RagdollParameters Parameters { get; set; }

    public sealed class Skin
    {
        public Material? Material;
    }

    /// <summary>Updates the models after their quality setting has changed.</summary>
    public void ReloadLods()
    {
        foreach (var ragdoll in GetAllInstances())
            ragdoll.LodGroup.ApplyQualityLevel();
    }

    /// <summary>
    /// The materials are still null here and are loaded by PrepareTemplate. A skin that is listed
    /// twice makes ToDictionary throw.
    /// </summary>
    protected override Dictionary<string, Skin> CreateTemplates() => _characters.Skins.ToDictionary(skin => skin, _ => new Skin());

    /// <summary>
    /// Reads the shader detail at the time of the call, so a changed setting needs another call to
    /// take effect.
    /// </summary>
    protected override void PrepareTemplate(string key, Skin template) =>
        template.Material = PlayerAssets.LoadCharacterMaterial(_characters.Character, key, (int)VideoSettingsManager.Instance.ShaderDetail);

    protected override PoolEntry CreateInstance(string key, Skin template)
    {
        var model = EngineObject.Clone(_characterModel);
        model.Name = $"Ragdoll({key})";
        var lodGroup = model.GetRequireComponent<CharacterLodGroup>();
        lodGroup.Init(_characters.Character, key);
        var ragdoll = model.AddComponent<RagdollController>();
        ragdoll.Setup(_ragdollTemplate, Parameters, _settings);
        // Needs the lists that Setup fills. It leaves the new ragdoll hidden, kinematic and
        // without an owner.
        ragdoll.Reset();
        return new PoolEntry(ragdoll, lodGroup);
    }

    protected override void ResetInstance(RagdollController instance, CharacterLodGroup info, Skin template) =>
        info.SetMaterial(template.Material!);

    public override void Return(RagdollController instance)
    {
        base.Return(instance);
        instance.Reset();
    }
}
