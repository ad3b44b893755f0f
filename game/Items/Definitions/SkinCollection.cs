namespace Korvanth.Vashmere.Items;

/// <summary>The collections of items. The backend uses the members' names, so they can't change.</summary>
public enum SkinCollection
{
    None = 0,
    Assistance = 1,
    Origin = 2,
    Veteran2018 = 3,
    Furious = 4,
    Nameless = 5,
    Rival = 6,
    Veteran2019 = 7,
    Event2Years = 8,
    Fable = 9,
    Competitive = 10,
    Halloween_2019 = 11,
    NewYear2020 = 12,
    Veteran2020 = 13,
    Scorpion = 14,
    Project_Z9 = 15,
    Rainbow = 16,
    Revival = 17,
    Halloween_2020 = 18,
    New_Year_2021 = 19,
    Veteran2021 = 20,
    Travelers_Bag = 21,
    Event4Years = 22,
}
