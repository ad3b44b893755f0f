/*
 * Saves pictures of inventory items on the inspection stage, or checks the items if no words are
 * given. Draw reads its words from left to right: a number sets the turn for the items after it,
 * and any other word is an item with its stickers and charm, joined by plus signs. PropertiesOf
 * turns those extra names into the properties that the stage shows. The managers are created first
 * because PropertiesOf asks InventoryManager which names are charms.
 */
using Korvanth.Vashmere.Common;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Tools;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Tools;

/// <summary>Shows items as in the inspection.</summary>
internal static class ItemPicture
{
    public static bool Draw(Studio studio, string[] words)
    {
        if (words.Length == 0)
            return CheckAll(studio);
        SettingsManager.EnsureCreated();
        InventoryManager.EnsureCreated();
        studio.Camera.Background = Color.Parse("#33424E");
        studio.Camera.Clear = ClearMode.Color;
        var stage = EngineObject.Clone(ResourceLoader.Load<InspectManager2>("Inventory/Inspect/Stage"));
        stage.Initialize(InspectDisplayMode.FullScreen);
        var turn = 0f;
        foreach (var word in words)
        {
            if (float.TryParse(word, out var degrees))
            {
                // The turn stays until the next number, so 0 X 90 X saves the item X twice, as X0
                // and X90.
                turn = degrees;
                continue;
            }
            var names = word.Split('+');
            studio.Camera.StartRoutine(stage.ShowItem((int)Enum.Parse<InventoryId>(names[0]), PropertiesOf(names[1..])));
            // Loading runs over several frames. The limit of 200 rounds keeps an item that never
            // appears from hanging the tool; the null check below then ends the run with false.
            for (var i = 0; i < 200 && stage.CurrentItem == null; i++)
                studio.AwaitPictures();
            studio.AwaitPictures();
            if (stage.CurrentItem is not { } item)
                return false;
            // Multiplying from the left turns the item about the vertical axis of the world and
            // keeps the pose that the stage gave it.
            item.ItemTransform.Rotation = Maths.AngleAxis(turn, Vector3.UnitY) * item.ItemTransform.Rotation;
            studio.Step(90);
            if (!studio.Save(word + turn))
                return false;
        }
        return true;
    }

    /// <summary>Prints the items that can't be shown.</summary>
    private static bool CheckAll(Studio studio)
    {
        var all = EngineObject.Clone(ResourceLoader.Load<InspectSetup>("Tools/InspectSetup"));
        all.Play();
        // Steps one frame at a time until the setup reports that it is done. The true that follows
        // means only that the check ended, not that each item can be shown.
        while (!all.IsDone)
            studio.Step(1);
        return true;
    }

    private static ZenkInventoryItemProperties PropertiesOf(string[] names)
    {
        var properties = new ZenkInventoryItemProperties(new());
        properties.Properties[ItemKeys.StatTrackValue] = new(1284);
        // Only stickers raise this count, and the first gets 1. For sticker, charm, sticker the
        // keys are Sticker(1), Charm and Sticker(2). A second charm would replace the first, as
        // both use the same key.
        var stickers = 0;
        foreach (var name in names)
        {
            var id = (int)Enum.Parse<InventoryId>(name);
            properties.Properties[InventoryManager.Instance.IsCharm(id) ? ItemKeys.Charm : ItemKeys.Sticker(++stickers)] = new(id);
        }
        return properties;
    }
}
