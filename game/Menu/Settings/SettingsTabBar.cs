/*
 * Pairs each of the four settings pages with its own button through the two-argument Add of
 * TabBar. The parameters share one type, so the compiler doesn't notice swapped arguments.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

public sealed class SettingsTabBar : TabBar
{
    [Field]
    private TabButton _gameSettingsButton = null!;

    [Field]
    private TabButton _videoSettingsButton = null!;

    [Field]
    private TabButton _controlSettingsButton = null!;

    [Field]
    private TabButton _audioSettingsButton = null!;

    public void Add(ITabController game, ITabController video, ITabController controls, ITabController audio)
    {
        Add(_gameSettingsButton, game);
        Add(_videoSettingsButton, video);
        Add(_controlSettingsButton, controls);
        Add(_audioSettingsButton, audio);
    }
}
