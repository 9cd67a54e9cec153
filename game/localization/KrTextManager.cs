namespace Kr.Localization;

/// <summary>Holds the texts of the language in use.</summary>
public static partial class KrTextManager
{
    public static string GetTranslation(KrText id)
    {
        Log.Error("[Localization]: TextManager not initialized!");
        return "[LOCAERROR]: Loca not loaded.";
    }
}
