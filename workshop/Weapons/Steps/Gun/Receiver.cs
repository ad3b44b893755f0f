namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The receiver of a rifle: a coloured upper half and a metal lower half with the magazine well.</summary>
public sealed class Receiver : Step
{
    public float Back = -125;
    public float To = 240;
    public float Top = 90;
    public float Half = 23.5f; // half of the thickness
    public float Well = 40; // the rear edge of the magazine well; 0 for none

    public Receiver() => Paint = "Shell";

    protected override void Build(Kit k)
    {
        k.Side(Half, 5, Back, 24, To - 20, 24, To, 40, To, Top - 14, To - 40, Top, Back + 20, Top, Back, Top - 16);
        k.Paint("Metal");
        k.Side(Half - 4, 4, Back + 10, -12, -20, -12, 35, -20, 115, -28, 128, 0, 135, 26, Back, 26, Back, 4);
        if (Well > 0)
        {
            k.Paint(Paint, Shade * .84f);
            k.Side(Half - 1, 4, Well, -30, Well + 78, -40, Well + 88, 10, Well + 8, 10);
        }
    }
}
