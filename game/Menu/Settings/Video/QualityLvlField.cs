using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>A field with one button for each level of quality.</summary>
public sealed class QualityLvlField : RadioButtonGroup<QualityLvl>
{
    public void SetRange(QualityLvl from, QualityLvl to)
    {
        if (to < from)
            throw new ArgumentException("From can't be more To");
        SetFormatter(Format);
        SetModels([.. Enumerable.Range((int)from, to - from + 1).Select(level => (QualityLvl)level)]);
    }

    /// <summary>Selects a level. If there is no button for it, the nearest one is selected.</summary>
    public override void SetValue(QualityLvl value)
    {
        if (!Models.Contains(value))
            value = value switch
            {
                QualityLvl.VeryHigh => QualityLvl.High,
                QualityLvl.VeryLow => QualityLvl.Low,
                QualityLvl.Disabled => Models[0],
                _ => value,
            };
        base.SetValue(value);
    }

    public static string Format(QualityLvl level) =>
        Enum.IsDefined(level) ? Texts.Get($"Settings/{level}") : throw new ArgumentException($"{level} not supported");
}
