/*
 * Checks the reminder catalogue for tags used twice, missing pictures and untranslated texts, and
 * returns one sentence for each fault; an empty list means that none was found.
 */
namespace NotificationSystem;

/// <summary>Finds reminders that would arrive without words, or without the picture that they name.</summary>
public static class ReminderCheck
{
    /// <summary>
    /// Faults is lazy, so the list must be filled inside Run; otherwise the checks would start only
    /// after the world had returned.
    /// </summary>
    public static List<string> Run(World world) => world.Run(() => Faults(world).ToList());

    static IEnumerable<string> Faults(World world)
    {
        var catalogue = NotificationManager.Instance.notifications;
        foreach (var twins in catalogue.GroupBy(static reminder => reminder.notificationTag).Where(static tags => tags.Count() > 1))
            yield return $"Two reminders are called {twins.Key}.";
        foreach (var reminder in catalogue)
        {
            if (!File.Exists(world.Settings.File($"{reminder.largeIconName}.png")))
                yield return $"{reminder.notificationTag}: there is no picture {reminder.largeIconName}.";
            foreach (var key in (string[])[reminder.title, reminder.text])
                foreach (var locale in Texts.Current.Locales)
                    if (!Texts.Current.Has(key, locale)) yield return $"{reminder.notificationTag}: {key} is not said in {locale}.";
        }
    }
}
