namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Players have laptops, old and very wide screens, and windows that take half of one.</summary>
public sealed class WindowShapeTests
{
    [Fact]
    public void Every_page_fits_every_shape_of_the_window()
    {
        using var menu = new MenuBed("Ada");
        var client = menu[0];
        var faults = new List<string>();
        OutageTests.Tour(
            menu,
            (_, _) =>
            {
                OutageTests.AwaitAnswers(menu);
                foreach (var (width, height) in ((int, int)[])[(1280, 800), (1024, 768), (1720, 720), (960, 1080), (1280, 720)])
                {
                    client.Resize(width, height);
                    menu.Run(0.1);
                    faults.AddRange(client.ScreenFaults.Select(fault => $"{width}x{height}: {fault}"));
                }
            }
        );
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
    }
}
