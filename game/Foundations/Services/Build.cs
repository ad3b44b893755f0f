namespace Korvanth.Vashmere.Core;

/// <summary>Settings that were chosen when this copy of the game was built.</summary>
public sealed class Build : DataAsset
{
    [Field]
    private string _buildNumber = "";

    [Field]
    private bool _testBuild;

    [Field]
    private bool _logEnabled;

    public string BuildNumber
    {
        get => _buildNumber;
        set => _buildNumber = value;
    }

    public bool TestBuild
    {
        get => _testBuild;
        set => _testBuild = value;
    }

    public bool LogEnabled
    {
        get => _logEnabled;
        set => _logEnabled = value;
    }
}
