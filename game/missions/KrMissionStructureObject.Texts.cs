using Kr.Localization;

namespace Kr.Mission;

public abstract partial class KrMissionStructureObject
{
    /// <summary>The text that belongs to this object by its name, such as EVOI_GameStart_25x25_01_A3_m.</summary>
    protected string OwnText(string suffix) => KrTextManager.GetTranslation(TranslationID + suffix);

    /// <summary>Adds a text to those that this object uses.</summary>
    protected void NoteText(Dictionary<string, List<KrText>> map, KrText text)
    {
        if (!map.TryGetValue(UID, out List<KrText>? texts)) map[UID] = texts = [];
        if (text != KrText.Undefined) texts.Add(text);
    }

    protected void NoteText(Dictionary<string, List<KrText>> map, string name)
    {
        KrText text = KrTextManager.GetLocaKey(name);
        if (text == KrText.Undefined) Log.Error($"{DebugHeader}Could not find Loca Key '{name}'");
        NoteText(map, text);
    }
}
