/*
 * Keeps dummies ready for reuse, grouped by skin name. Each skin has one template with its
 * material, and each pooled dummy is paired with its character model so that the material can be
 * applied without a search. Callers pick a key with GetRandomFreeKey, take a dummy for it and give
 * it back through Return.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>The characters and skins of the dummies.</summary>
public sealed class DummyCharacters
{
    public string character = "";
    public string[] skins = [];
}

/// <summary>A pool of dummies.</summary>
public sealed class DummyPool : KeyedObjectPool<string, DummyController, DummyPool.Skin, CharacterLodGroup>
{
    private readonly DummyController _dummyTemplate;
    private readonly DummyCharacters _characters;
    private readonly BipedMap _bodyTemplate;

    public DummyPool(DummyController dummyTemplate, DummyCharacters characters, BipedMap bodyTemplate, int countPerKey)
    {
        (_dummyTemplate, _characters, _bodyTemplate) = (dummyTemplate, characters, bodyTemplate);
        // The fields must be set before this call, because the overrides that build templates and
        // instances read them.
        Init(countPerKey);
    }

    public sealed class Skin
    {
        public Material? Material;
    }

    /// <summary>Returns a random skin with a free dummy, or any skin if all are in use.</summary>
    public string GetRandomFreeKey() =>
        Array.FindAll(_characters.skins, skin => !IsEmpty(skin)) is { Length: > 0 } free
            ? free.RandomElement()!
            : _characters.skins.RandomElement()!;

    /// <summary>Updates the models after their quality setting has changed.</summary>
    public void ReloadLods()
    {
        // Dummies waiting in the pool are inactive, so the search has to include inactive objects.
        foreach (var dummy in GetAllInstances())
            dummy.GetComponentInChildren<CharacterLodGroup>(inactive: true)!.ApplyQualityLevel();
    }

    /// <summary>
    /// Skin names must be unique, because a duplicate key makes ToDictionary throw.
    /// </summary>
    protected override Dictionary<string, Skin> CreateTemplates() => _characters.skins.ToDictionary(skin => skin, _ => new Skin());

    /// <summary>
    /// The shader detail is read at the moment of loading, so a changed setting has an effect only
    /// when the template is prepared again.
    /// </summary>
    protected override void PrepareTemplate(string key, Skin template) =>
        template.Material = PlayerAssets.LoadCharacterMaterial(_characters.character, key, (int)VideoSettingsManager.Instance.ShaderDetail);

    protected override PoolEntry CreateInstance(string key, Skin template)
    {
        var (dummy, body) = (EngineObject.Clone(_dummyTemplate), EngineObject.Clone(_bodyTemplate));
        var model = body.GetRequireComponent<CharacterLodGroup>();
        model.Init(_characters.character, key);
        dummy.Init(body);
        // A new dummy stays hidden until DummyController.Spawn activates it.
        dummy.SceneObject.SetActive(false);
        return new PoolEntry(dummy, model);
    }

    protected override void ResetInstance(DummyController instance, CharacterLodGroup info, Skin template) =>
        info.SetMaterial(template.Material!);

    public override void Return(DummyController instance)
    {
        base.Return(instance);
        instance.SceneObject.SetActive(false);
    }
}
