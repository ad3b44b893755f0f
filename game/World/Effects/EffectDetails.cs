/*
 * Holds one count per effects setting; emitters size their pools and decal drawers their rings by
 * GetCountForLevel.
 */
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Effects;

/// <summary>The maximum number of simultaneous effects for each effects setting.</summary>
public sealed class EffectDetails
{
    [Field]
    private int _highDetailCount;

    [Field]
    private int _mediumDetailCount;

    [Field]
    private int _lowDetailCount;

    [Field]
    private int _veryLowDetailCount;

    public int HighDetailCount => _highDetailCount;
    public int MediumDetailCount => _mediumDetailCount;
    public int LowDetailCount => _lowDetailCount;
    public int VeryLowDetailCount => _veryLowDetailCount;

    /// <summary>
    /// The first arm also covers levels above High. A level that matches no arm gives 0, which
    /// makes DecalsDrawer drop its marks.
    /// </summary>
    public int GetCountForLevel(QualityLvl level) =>
        level switch
        {
            >= QualityLvl.High => _highDetailCount,
            QualityLvl.Medium => _mediumDetailCount,
            QualityLvl.Low => _lowDetailCount,
            QualityLvl.VeryLow => _veryLowDetailCount,
            _ => 0,
        };
}
