namespace Kr.Localization;

/// <summary>Holds the texts of the language in use.</summary>
public static partial class KrTextManager
{
    public static string GetTranslation(KrText id)
    {
        Log.Error("[Localization]: TextManager not initialized!");
        return "[LOCAERROR]: Loca not loaded.";
    }

    /// <summary>The text that is named like the value: of a machine, a stage, a material.</summary>
    public static string GetTranslation<T>(T value) where T : struct, Enum =>
        Enum.TryParse(value.ToString(), out KrText id) ? GetTranslation(id) : $"[LOCA]: '{value}'";
}
