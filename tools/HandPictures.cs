/*
 * Draws a contact sheet of weapons, one performer for each cell. In first person the camera is
 * lent to the performer and his weapon gets stickers and a charm; with the word others the camera
 * looks at him from outside. Each round steps him until his pose has settled, takes the cell, and
 * then clears up before the next performer comes. The backdrop is shared by all cells and
 * destroyed at the end.
 */
using Korvanth.Vashmere.Common;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Weapons;

namespace Korvanth.Tools;

/// <summary>Shows how the hands hold each weapon, in first person or from a metre away.</summary>
internal static class HandPictures
{
    private const int Columns = 5;
    private const int Width = 1920;
    private const float Frame = 1 / 60f;

    public static bool Draw(Studio studio, string[] words)
    {
        string[] weapons = [.. words.Where(w => w != "others")];
        // Without names, the weapons are those whose WeaponId lies below Vest, so the order of
        // that enum decides what is drawn.
        if (weapons.Length == 0)
            weapons = [.. Enum.GetValues<WeaponId>().Where(id => id < WeaponId.Vest).Select(id => id.ToString())];
        var isOwnView = !words.Contains("others");
        var columns = Math.Min(weapons.Length, Columns);
        // Adding columns - 1 rounds the rows up: 7 weapons in 5 columns give 11 / 5 = 2 rows, with
        // cells of 384 by 216. Fewer than five weapons get wider cells, so the sheet stays about
        // 1920 wide.
        var sheet = new ContactSheet(columns, (weapons.Length + columns - 1) / columns, Width / columns, Width / columns * 9 / 16);
        var town = PeoplePictures.Backdrop();
        for (var i = 0; i < weapons.Length; i++)
        {
            var performer = new Performer(weapons[i]);
            if (isOwnView)
            {
                performer.LendEyes(studio.Camera);
                Decorate(performer.Player);
            }
            else
                Face(studio.Camera, performer);
            for (var time = 0f; time < 1.5f; time += Frame)
                performer.Step(Frame);
            studio.AwaitPictures();
            if (!sheet.Take(i % columns, i / columns))
                return false;
            if (isOwnView)
            {
                // Charm and stickers hang on shared managers, not on the performer, so they are
                // detached here before he leaves and the next weapon is decorated.
                CharmManager.Instance.DetachCharm();
                StickerManager.Instance.DetachAll();
                // The camera is used again in the next round, so it is taken back before the
                // performer leaves.
                performer.TakeEyesBack();
            }
            performer.Leave();
        }
        EngineObject.DestroyNow(town);
        return sheet.Save(isOwnView ? "hands" : "hands-others");
    }

    /// <summary>With a charm and stickers, if the weapon has places for them.</summary>
    private static void Decorate(PlayerController player)
    {
        if (player.Weaponry.CurrentWeapon is not { } weapon)
            return;
        // Only guns are looked up in the armoury; anything else gets 0 places and so an empty set
        // of stickers.
        var places = weapon.WeaponId.IsGun() ? Armoury.Recipe(weapon.WeaponId.ToString()).Stickers.Length : 0;
        // Places count from 1, not 0: three places give the keys 1, 2 and 3.
        var stickers = Enumerable.Range(1, places).ToDictionary(place => (byte)place, _ => InventoryId.Sticker_Dragon);
        StickerManager.Instance.ApplyStickers(weapon.WeaponId, weapon.GetRequireComponent<WeaponMap>(), stickers);
        // Either joint is enough for a charm. A weapon with neither is left without one.
        var isOnSlide = WeaponResources.TryLoadGunlockCharmJoint(weapon.WeaponId) != null;
        if (isOnSlide || WeaponResources.TryLoadCharmJoint(weapon.WeaponId) != null)
            CharmManager.Instance.AttachCharm((int)InventoryId.CharmFlame, weapon.WeaponId, weapon.GetRequireComponent<WeaponMap>());
    }

    private static void Face(Camera camera, Performer performer)
    {
        camera.FieldOfView = 34;
        // The camera stands in front of him and to one side, about 2.26 from the point it looks
        // at, which is 1.25 above his place.
        camera.Transform.Position = performer.Place + new Vector3(-1.2f, 1.5f, 2.2f);
        camera.Transform.LookAt(performer.Place + new Vector3(0, 1.25f, 0.3f));
    }
}
