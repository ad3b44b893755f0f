/*
 * Turns Unix times and lengths of time into display text. Moments are first converted by Local to
 * the time zone of the app's clock, and Now and Today take the same path, so the two can be
 * compared directly. Words and unit letters come from the localized texts through Term. Durations
 * skip the time zone and are only split into units.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>Formats times and durations for the menus, in the player's time zone and language.</summary>
public static class TimeUtils
{
    private static readonly Log _log = Log.GetLogger(nameof(TimeUtils));

    /// <summary>
    /// These names are lookup keys under "DateTime/", not the text shown, so they must match the
    /// localized entries.
    /// </summary>
    private static readonly string[] _months =
    [
        "January",
        "February",
        "March",
        "April",
        "May",
        "June",
        "July",
        "August",
        "September",
        "October",
        "November",
        "December",
    ];

    private static DateTime Now => Local(App.Current.Clock.GetUtcNow());
    private static DateTime Today => Now.Date;

    public static long GetUnixTimeSeconds() => App.Current.Clock.GetUtcNow().ToUnixTimeSeconds();

    public static long GetUnixTimeMilliseconds() => App.Current.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    public static DateTime FromUnixTimeMilliseconds(long milliseconds) => Local(DateTimeOffset.FromUnixTimeMilliseconds(milliseconds));

    /// <summary>
    /// The year must match too, because the day of the year repeats: 1 January is day 1 in each.
    /// </summary>
    public static bool IsSameDay(DateTime a, DateTime b) => a.Year == b.Year && a.DayOfYear == b.DayOfYear;

    /// <summary>For example "9:05".</summary>
    public static string FormatTime(DateTime time) => $"{time.Hour}:{time.Minute:00}";

    public static string GetMonthName(int month)
    {
        // Months count from 1 and the array from 0, so 3 reads index 2, "March". A number outside
        // the range is logged instead of throwing.
        if (month is >= 1 and <= 12)
            return Term(_months[month - 1]);
        _log.Error($"Can't localize month ({month})");
        return "Unkown";
    }

    public static string GetShortMonthName(int month)
    {
        var name = GetMonthName(month);
        // Cuts the localized name, not the key. Names shorter than four characters stay whole,
        // which also keeps the range within bounds.
        return name.Length < 4 ? name : name[..3];
    }

    /// <summary>"Today 9:05", "Yesterday 9:05", "7 Mar" or "7 Mar 2019".</summary>
    public static string FormatDateTime(long milliseconds)
    {
        var time = FromUnixTimeMilliseconds(milliseconds);
        // Times later than today also take this branch. On 1 January, yesterday is 31 December of
        // the previous year, and IsSameDay still matches it.
        return time >= Today ? $"{Term("Today")} {FormatTime(time)}"
            : IsSameDay(time, Today.AddDays(-1)) ? $"{Term("Yesterday")} {FormatTime(time)}"
            : FormatDay(time);
    }

    /// <summary>"9:05", "Yesterday", "7 Mar" or "7 Mar 2019".</summary>
    public static string FormatShortDateTime(long milliseconds)
    {
        var time = FromUnixTimeMilliseconds(milliseconds);
        return time >= Today ? FormatTime(time)
            : IsSameDay(time, Today.AddDays(-1)) ? Term("Yesterday")
            : FormatDay(time);
    }

    /// <summary>"Today" or, for example, "7 March 2019".</summary>
    public static string FormatDate(DateTime date) =>
        IsSameDay(date, Today) ? Term("Today") : $"{date.Day} {GetMonthName(date.Month)} {date.Year}";

    /// <summary>For example "1d 2h 3m" or "0h 3m 4s".</summary>
    public static string FormatDuration(long milliseconds)
    {
        var span = TimeSpan.FromMilliseconds(milliseconds);
        var days = span.Days >= 1 ? $"{span.Days}{Term("D")} " : "";
        // Seconds appear only below one day: 93,780,000 ms gives 1 day, 2 hours and 3 minutes, and
        // no seconds part.
        var seconds = span.Days == 0 ? $" {span.Seconds}{Term("S")}" : "";
        return $"{days}{span.Hours}{Term("H")} {span.Minutes}{Term("M")}{seconds}";
    }

    /// <summary>For example "25 h 1 m 1 s" or "0 m 59 s".</summary>
    public static string FormatHoursMinutesSeconds(int seconds)
    {
        var span = TimeSpan.FromSeconds(seconds);
        // Days are folded into the hours: 90,061 seconds is 1 day and 1 hour, shown as 25.
        var hours = span.Days > 0 || span.Hours > 0 ? $"{span.Days * 24 + span.Hours} {Term("H")} " : "";
        return $"{hours}{span.Minutes} {Term("M")} {span.Seconds} {Term("S")}";
    }

    /// <summary>For durations of less than an hour.</summary>
    public static string FormatMinutesSeconds(int seconds)
    {
        var span = TimeSpan.FromSeconds(seconds);
        return (span.Minutes >= 1 ? $"{span.Minutes} {Term("M")}" : "") + $"{span.Seconds} {Term("S")}";
    }

    private static string FormatDay(DateTime time)
    {
        var day = $"{time.Day} {GetShortMonthName(time.Month)}";
        // The year is left out only when it is the current one in the player's time zone.
        return time.Year == Now.Year ? day : $"{day} {time.Year}";
    }

    private static DateTime Local(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, App.Current.Clock.LocalTimeZone).DateTime;

    private static string Term(string name) => Texts.Get("DateTime/" + name);
}
