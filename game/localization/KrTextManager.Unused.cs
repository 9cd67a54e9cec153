using System.Collections;
using Kr.FileSystem;

namespace Kr.Localization;

// What the delivered game never uses.
public static partial class KrTextManager
{
    /// <summary>Forgets all texts, also those that the game shows.</summary>
    [Unused]
    public static void ClearData()
    {
        currentTranslations?.Clear();
        availableLanguages.Clear();
        availableLanguagesStrings.Clear();
        entries?.Clear();
    }

    [Unused]
    public static IEnumerator WaitForCompilation(Action action)
    {
        action();
        yield return null;
    }

    /// <summary>Learns which languages a file has.</summary>
    [Unused]
    public static void LoadAvailableLanguages(bool usePersistentPath)
    {
        try
        {
            using KrLocalizationData file = OpenFile(usePersistentPath);
            RegisterLanguages(file);
        }
        catch (Exception e)
        {
            Log.Error($"[Localization]: Error while loading language: {e.Message} | InnerException: {e.InnerException}");
        }
    }

    [Unused]
    public static string GetCharacterFilePath(string languageName) =>
        $"{Path.Combine(KrFileManager.StreamingAssetsPath, "Localization")}{Path.DirectorySeparatorChar}{languageName}_chars.txt";

    /// <summary>The build makes the enumeration of the English texts.</summary>
    [Unused] public static void WriteLocalizationEnum() { }

    /// <summary>The engine finds a typeface for each character by itself.</summary>
    [Unused] public static void WriteCharacterFiles() { }
}
