using Kr.Localization;

namespace Kr.UI;

/// <summary>Lines that tell which button or key does what here and now, the newest on top.</summary>
public partial class KrUIHUDHelpController
{
    public enum HelpType { LocationMenu = 0, ConnectCargo = 1, DisconnectCargo = 2, RotateCargo = 3, FillMachine = 4, PourConcrete = 5 }

    /// <summary>A press shorter than this share shows no progress.</summary>
    private const float LeastPress = 0.1f;

    private readonly SceneObject parent;
    private readonly List<KrUIHUDHelpTemplate> helpItems = [];

    public KrUIHUDHelpController(SceneObject parent)
    {
        this.parent = parent;
        KrEvents.LanguageChanged += OnLanguageChanged;
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
    }

    private void OnDeviceChanged(UsedDevice device)
    {
        foreach (KrUIHUDHelpTemplate item in helpItems) item.ShowFor(device);
    }

    /// <summary>There is one line of each type; a second call only changes it.</summary>
    public KrUIHUDHelpTemplate AddItem(HelpType type, KrText text, KrMenuControllerButtons spriteOne,
        KrMenuControllerButtons? spriteTwo = null, Color? textColor = null)
    {
        KrUIHUDHelpTemplate? item = GetItem(type);
        if (item == null)
        {
            item = KrUIHUDHelpTemplate.Build(parent);
            item.Transform.SetAsFirst();
            helpItems.Add(item);
        }
        item.Setup(type, text, spriteOne, spriteTwo, textColor);
        return item;
    }

    public bool ContainsType(HelpType type) => GetItem(type) != null;

    public KrUIHUDHelpTemplate? GetItem(HelpType type)
    {
        foreach (KrUIHUDHelpTemplate item in helpItems) if (item.Type == type) return item;
        return null;
    }

    public bool RemoveItem(HelpType type)
    {
        KrUIHUDHelpTemplate? item = GetItem(type);
        if (item == null) return false;
        item.Object.Destroy();
        return helpItems.Remove(item);
    }

    /// <summary>Shows how long A must still be held.</summary>
    public void UpdateFiller()
    {
        foreach (KrUIHUDHelpTemplate item in helpItems)
            if (item.UpdateFiller && item.Type == HelpType.LocationMenu)
                item.SetFillstate(KrInputManager.Instance.LongPressStateButtonA(), LeastPress);
    }

    public void OnLanguageChanged(KrLanguageChangedArgs args)
    {
        foreach (KrUIHUDHelpTemplate item in helpItems) item.UpdateText();
    }

    public void Close()
    {
        KrEvents.LanguageChanged -= OnLanguageChanged;
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
    }
}
