using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Level;
using Korvanth.Workshop.People;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Finds the templates, meshes and materials of players, and the name under which the room creates a player of a team and skin.
/// </summary>
public static class PlayerAssets
{
    private const string DefaultPlayer = "Player/Player";
    private const string DefaultCharacter = "Player/PlayerCharacter";
    private const string Arms = "Player/PlayerArms";

    // Bodies without the components for a match, and what moves them.
    public const string CharacterModel = "Player/CharacterModel";
    public const string ArmsModel = "Player/ArmsModel";
    public const string CharacterSkeleton = "Motion/Character";
    public const string ArmsSkeleton = "Motion/Arms";
    public const string BodyMoves = "Motion/Body";
    public const string WeaponMoves = "Motion/Weapon";

    public static string MakePlayerId(Team team, string skin) => $"{team}_{skin}";

    public static (Team Team, string Skin) ParsePlayerId(string id)
    {
        var parts = id.Split('_');
        if (parts.Length != 2)
            throw new InvalidOperationException($"Invalid ID ({id})");
        // Enum.Parse would also accept numbers.
        foreach (var team in Enum.GetValues<Team>())
            if (team.ToString() == parts[0])
                return (team, parts[1]);
        throw new ArgumentException($"There is no team {parts[0]}.", nameof(id));
    }

    public static PlayerController LoadPlayerTemplate(string? path) =>
        ResourceLoader.Load<PlayerController>(string.IsNullOrEmpty(path) ? DefaultPlayer : path);

    public static BipedMap LoadBipedTemplate(string? path) =>
        ResourceLoader.Load<BipedMap>(string.IsNullOrEmpty(path) ? DefaultCharacter : path);

    public static BipedMap LoadArmsBipedTemplate() => ResourceLoader.Load<BipedMap>(Arms);

    public static Material LoadArmsMaterial(string arms, int shaderDetail) =>
        ResourceLoader.Load<Material>(Wardrobe.PathOfArms(arms) + ItemResources.Fineness(shaderDetail));

    public static Material LoadCharacterMaterial(string character, string skin, int shaderDetail) =>
        ResourceLoader.Load<Material>(Wardrobe.PathOfBody(character, skin) + ItemResources.Fineness(shaderDetail));

    public static Mesh LoadArmsMesh(string arms, int level) => LoadMesh(Wardrobe.PathOfSleeves(arms, level));

    public static Mesh LoadGlovesMesh(string arms, int level) => LoadMesh(Wardrobe.PathOfGloves(arms, level));

    public static Mesh LoadCharacterMesh(string character, string skin, int level) =>
        LoadMesh(Wardrobe.PathOfBodyMesh(character, skin, level));

    /// <summary>
    /// Builds all bodies of a level in the background, which takes seconds the first time. Clients without a window don't wait for it,
    /// because their time may run faster.
    /// </summary>
    public static Task[] Prepare(LevelDefinition level)
    {
        if (App.Current.Options.Headless)
            return [];
        const int coarsest = SkinnedMeshLodGroup.Coarsest;
        var shown = Math.Min(Quality.MaxLod, coarsest);
        return
        [
            // The coarse bodies are made from the others.
            .. from detail in new[] { shown, coarsest }.Distinct()
            from team in (PlayerCharacters[])[level.CtCharacters, level.TrCharacters]
            from skin in team.Skins
            select Wardrobe.PrepareBody(team.Character, skin, detail),
            Wardrobe.PrepareArms(level.CtArms, shown),
            Wardrobe.PrepareArms(level.TrArms, shown),
        ];
    }

    private static Mesh LoadMesh(string path) => ResourceLoader.Load<SkinnedRenderer>(path).Mesh!;
}
