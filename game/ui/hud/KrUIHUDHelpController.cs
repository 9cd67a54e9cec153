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

    /// <summary>A takes a load up or lets it go now, and its button says so. The menu of the place, for which A is held, waits.</summary>
    public bool IsActionOffered
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnDeviceChanged(EventSystem.Device);
        }
    }

    private void OnDeviceChanged(UsedDevice device)
    {
        foreach (KrUIHUDHelpTemplate item in helpItems) Show(item, device);
    }

    private void Show(KrUIHUDHelpTemplate item, UsedDevice device) =>
        item.ShowFor(device, isWaiting: IsActionOffered && item.Type == HelpType.LocationMenu);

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
        Show(item, EventSystem.Device);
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
