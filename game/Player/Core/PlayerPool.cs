/*
 * Builds players together with their character and arms models and keeps them in queues keyed by
 * skin name. The constructor loads the shared templates and then calls Init; CreateInstance clones
 * them, OnInstanceCreated joins the models to the player and switches it off. Materials are kept
 * apart from the clones: the Prepare methods load them for the current shader detail, and
 * ResetInstance puts them on a player.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Player;

/// <summary>A pool of players of one team, created before the match, with a queue for each skin.</summary>
public sealed class PlayerPool : KeyedObjectPool<string, PlayerController, PlayerPool.Skin, PlayerPool.Models>
{
    private readonly PlayerController _playerTemplate;
    private readonly BipedMap _characterTemplate;
    private readonly BipedMap _armsTemplate;
    private readonly string _armsName;
    private readonly PlayerCharacters _characters;
    private readonly Type[] _customComponents;
    private Material? _armsMaterial;

    /// <param name="count">The number of players to create.</param>
    /// <param name="customComponents">Components that the game mode adds to every player.</param>
    public PlayerPool(
        PlayerController playerTemplate,
        string armsName,
        PlayerCharacters characters,
        int count,
        Type[] customComponents,
        string? characterTemplatePath = null
    )
    {
        ArgumentNullException.ThrowIfNull(playerTemplate, "playerController");
        ArgumentNullException.ThrowIfNull(armsName, "arms");
        ArgumentNullException.ThrowIfNull(characters, "characters");
        (_playerTemplate, _armsName, _characters, _customComponents) = (playerTemplate, armsName, characters, customComponents);
        _characterTemplate = PlayerAssets.LoadBipedTemplate(characterTemplatePath);
        _armsTemplate = PlayerAssets.LoadArmsBipedTemplate();
        // The layer is set on the template, inactive parts included, so that it need not be set on
        // each clone.
        foreach (var part in _armsTemplate.GetComponentsInChildren<Transform>(inactive: true))
            part.SceneObject.Layer = Layers.Fps;
        // Comes last, because the overrides that fill the pool read the fields set above. The
        // division rounds down and the added 1 makes up for it: 10 players and 3 skins give 11 / 3
        // + 1 = 4 per skin, 12 in total. An empty skin list would divide by zero.
        Init((count + 1) / characters.Skins.Length + 1);
    }

    public sealed class Skin
    {
        public Material? Material;
    }

    public sealed record Models(BipedMap Character, CharacterLodGroup CharacterLods, BipedMap Arms, ArmsLodGroup ArmsLods);

    public string[] Skins => _characters.Skins;

    /// <summary>Returns a random skin, if possible one with a free player.</summary>
    public string ChooseSkin()
    {
        // With 0, 2 and 1 free players in three queues, only the last two skins are candidates. If
        // all queues are empty, any skin may be returned, so a result does not promise a free
        // player.
        var left = Skins.Where(skin => !IsEmpty(skin)).ToArray();
        var choice = left.Length > 0 ? left : Skins;
        return choice[Rand.Range(0, choice.Length)];
    }

    /// <summary>Call it after the model quality has changed.</summary>
    public void ReapplyQualityLevel()
    {
        foreach (var player in GetAllInstances())
        {
            player.CharacterLodGroup.ApplyQualityLevel();
            player.ArmsLodGroup.ApplyQualityLevel();
        }
    }

    private static int ShaderDetail => (int)VideoSettingsManager.Instance.ShaderDetail;

    /// <summary>
    /// The entries start without a material, which PrepareTemplate fills in. A skin name that
    /// occurs twice makes ToDictionary throw.
    /// </summary>
    protected override Dictionary<string, Skin> CreateTemplates() => Skins.ToDictionary(skin => skin, _ => new Skin());

    protected override void PrepareAllTemplates()
    {
        base.PrepareAllTemplates();
        // One arms material serves the whole pool, since the arms do not depend on the skin.
        _armsMaterial = PlayerAssets.LoadArmsMaterial(_armsName, ShaderDetail);
    }

    protected override void PrepareTemplate(string key, Skin template) =>
        template.Material = PlayerAssets.LoadCharacterMaterial(_characters.Character, key, ShaderDetail);

    protected override PoolEntry CreateInstance(string key, Skin template)
    {
        var player = EngineObject.Clone(_playerTemplate);
        var character = EngineObject.Clone(_characterTemplate);
        var arms = EngineObject.Clone(_armsTemplate);
        // Added to the clone before OnInstanceCreated calls Setup on it.
        foreach (var type in _customComponents)
            player.SceneObject.AddComponent(type);
        var models = new Models(
            character,
            character.GetRequireComponent<CharacterLodGroup>(),
            arms,
            arms.GetRequireComponent<ArmsLodGroup>()
        );
        models.ArmsLods.Init(_armsName);
        models.CharacterLods.Init(_characters.Character, key);
        return new PoolEntry(player, models);
    }

    /// <summary>
    /// Reads the materials at the time of the call, so they must have been prepared before. A
    /// player gets newly loaded ones only when it is reset again.
    /// </summary>
    protected override void ResetInstance(PlayerController instance, Models info, Skin template)
    {
        info.ArmsLods.SetMaterial(_armsMaterial!);
        info.CharacterLods.SetMaterial(template.Material!);
    }

    protected override void OnInstanceCreated(PlayerController instance, Models info)
    {
        instance.Setup(info.Character, info.Arms);
        instance.SceneObject.SetActive(false);
    }
}
