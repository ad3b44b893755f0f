/*
 * Builds the menu's terrace with a guard holding an M4 and saves it as one picture. The character
 * model is dressed with another mesh and material, then gets an animator of its own. If a word is
 * given, the first names a screen to put on top.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Tools;

/// <summary>Shows the terrace of the menu with a character, and a screen on top of it.</summary>
internal static class MenuPicture
{
    public static bool Draw(Studio studio, string[] words)
    {
        studio.Camera.Enabled = false;
        var terrace = EngineObject.Clone(Assets.Load<SceneObject>("Menu/Terrace")!);
        // Cloned below the terrace's Stand, so the stand decides where he is.
        var hero = EngineObject.Clone(Assets.Load<SceneObject>(PlayerAssets.CharacterModel)!, terrace.Transform.Find("Stand"));
        var body = hero.GetComponentInChildren<SkinnedRenderer>()!;
        body.Mesh = Assets.Load<SceneObject>("Characters/Guard/Harbour/LOD0_Harbour")!.GetComponent<SkinnedRenderer>()!.Mesh;
        body.Material = Assets.Load<Material>("Characters/Guard/Harbour_PBR");
        var animator = hero.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>(PlayerAssets.CharacterSkeleton);
        animator.Graph = Assets.Load<AnimatorGraph>(PlayerAssets.BodyMoves);
        // The weapon number is set before the trigger, so that the move that TakeWeapon starts
        // already finds the M4.
        animator.SetInt("WeaponNO", (int)WeaponId.M4);
        animator.SetTrigger("TakeWeapon");
        if (words.Length > 0 && AssetPictures.Make(words[0]) == null)
        {
            Console.WriteLine($"There is no {words[0]}.");
            return false;
        }
        // Sixty frames let the animation get past taking the weapon before the picture.
        studio.Step(60);
        return studio.Save("menu");
    }
}
