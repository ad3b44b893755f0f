/*
 * Turns an Art into a Figure: the kind picks a drawing text, the art's own emblem and text are
 * spliced into it, and an unknown kind throws.
 */
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>Flat things put together from figures: foil packs, passes, experience badges.</summary>
public static class Paper
{
    public static Figure Build(Art a)
    {
        // The emblem falls back to "star". Both values go into the drawing text as they are, so
        // their characters become part of it. "pass" shows only the emblem and "xp" only the text.
        string e = a.Text("emblem", "star"),
            text = a.Text("text");
        // In "pack" a text of more than 7 characters gets the smaller 6.6 in place of 9: 7
        // characters still get 9, 8 get 6.6.
        return new Figure(
            a.Kind switch
            {
                // a foil bag with crimped ends
                "pack" =>
                    $"A P -34 -50 -30 -46 -26 -50 -22 -46 -18 -50 -14 -46 -10 -50 -6 -46 -2 -50 2 -46 6 -50 10 -46 14 -50 18 -46 22 -50 26 -46 30 -50 34 -50 36 -38 33 0 36 38 34 50 30 46 26 50 22 46 18 50 14 46 10 50 6 46 2 50 -2 46 -6 50 -10 46 -14 50 -18 46 -22 50 -26 46 -30 50 -34 50 -36 38 -33 0 -36 -38 ; a+ L 1.6 -33 -40 33 -40 + L 1.6 -33 40 33 40 ; B Q -34 -20 0 -30 34 -20 33 0 34 18 0 28 -34 18 -33 0 ; ={e} 0 -2 .62 ; a+ P -30 -36 -22 -36 -26 36 -30 36 ; w T {(text.Length > 7 ? "6.6" : "9")} 1 34 {text} .15",
                // a ticket with a torn edge
                "pass" =>
                    $"A P -46 -30 46 -30 46 -10 40 -6 40 6 46 10 46 30 -46 30 -46 10 -40 6 -40 -6 -46 -10 ; B P -36 -24 20 -24 20 24 -36 24 ; ={e} -8 0 .5 ; w L 1.6 26 -26 26 -20 + L 1.6 26 -14 26 -8 + L 1.6 26 -2 26 4 + L 1.6 26 10 26 16 + L 1.6 26 22 26 26 ; M P@5 0 0 0 0 0 0 ; =luckystar 34 0 .17",
                "xp" =>
                    $"A P 0 -46 40 -23 40 23 0 46 -40 23 -40 -23 ; a- P 0 -38 33 -19 33 19 0 38 -33 19 -33 -19 ; B P 0 -34 22 -12 11 -12 11 4 -11 4 -11 -12 -22 -12 ; C B 0 18 76 20 5 ; k T 12 0 18 {text} .16",
                _ => throw new Exception($"no paper '{a.Kind}'"),
            }
        );
    }
}
