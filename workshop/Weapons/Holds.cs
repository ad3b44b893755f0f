/*
 * Makes the hold of one weapon by cloning the hold of its kind and replacing positions with the
 * fixed points of its model, which Armoury builds if needed. Whatever the weapon doesn't specify
 * stays as the kind has it.
 */
using Korvanth.Engine.Animation;
using Korvanth.Workshop.Balance;

namespace Korvanth.Workshop.Weapons;

/// <summary>How weapons are held. The poses come from the kind of weapon, with the positions and times of the single weapon.</summary>
internal static class Holds
{
    public static Hold Make(string weapon)
    {
        var recipe = Armoury.Recipe(weapon);
        var points = Armoury.Get(weapon).Points;
        var kind =
            Assets.Load<Hold>($"Motion/Holds/{recipe.Hold}")
            ?? throw new InvalidOperationException($"{weapon} is held like a {recipe.Hold}, for which there is no hold.");
        var own = EngineObject.Clone(kind);
        Move(own.Right, "RightGrip");
        Move(own.Left, "LeftGrip");
        Move(own.Magazine, "Magazine");
        Move(own.Bolt, "Bolt");
        Move(own.RightBolt, "RightBolt");
        own.Butt = points.GetValueOrDefault("Butt", own.Butt);
        own.Sight = points.GetValueOrDefault("Sight", own.Sight);
        own.Muzzle = points.GetValueOrDefault("MuzzlePoint", own.Muzzle);
        // Eye is in millimetres and is added to the kind's offset, not put in its place.
        own.First.Weapon += recipe.Eye * 0.001f;
        if (GunTable.Load().Find(weapon) is { } gun)
            (own.DrawTime, own.ReloadTime) = (gun.Draw, gun.Reload);
        own.AfterLoad();
        return own;

        // Replaces only the first position, and leaves an empty array or a missing point alone.
        void Move(Vector3[] hand, string point)
        {
            if (hand.Length > 0)
                hand[0] = points.GetValueOrDefault(point, hand[0]);
        }
    }
}
