/*
 * Builds a weapon's trigger guard as an outline placed by three fields, and the trigger blade
 * inside it at fixed coordinates.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The trigger and its guard.</summary>
public sealed class Trigger : Step
{
    public float To = 42; // the front end of the guard
    public float Low = -48;
    public float Back = -16;

    protected override void Build(Kit k)
    {
        k.Side(
            6,
            1.5f,
            Back - 4,
            Low + 10,
            Back + 6,
            Low,
            To - 12,
            Low,
            To,
            Low + 14,
            To,
            0,
            To - 5,
            0,
            To - 6,
            Low + 16,
            To - 15,
            Low + 6,
            Back + 8,
            Low + 6,
            Back,
            Low + 14
        );
        k.Paint("Accent");
        // The blade ignores the fields: its tip at -37 clears the guard's inner floor, Low + 6 =
        // -42, by 5.
        k.Side(3.5f, 1, 3, -10, 10, -10, 8, -26, 2, -37, -2, -36, 1, -26);
    }
}
