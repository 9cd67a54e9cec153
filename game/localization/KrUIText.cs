using Kr.Localization;

namespace Kr.UI;

/// <summary>A text of the interface. It may show one of the game's texts and then follows the player's language.</summary>
public partial class KrUIText : Text
{
    /// <summary>Static shows the text of the id and keeps it current; otherwise the owner sets the text.</summary>
    public enum LocaMode { None = 0, Static = 1, Dynamic = 2 }

    public bool uppercase;

    /// <summary>Longer texts are cut; 0 for no limit.</summary>
    public int characterLimit;

    public LocaMode locaMode;
    public KrText locaKey;

    /// <summary>Moves the text along when it is too long for its frame.</summary>
    public KrUIAutoScrollContent? autoScroll;

    private bool isListening, isFollowingDevice;

    /// <summary>The text moves along; set by <see cref="SetupAutoScroll"/>.</summary>
    private bool hasAutoScroll;

    public bool Uppercase => uppercase;

    public bool HasAutoscroll => hasAutoScroll;

    public KrUIAutoScrollContent? AutoScroll => autoScroll;

    public int CharacterLimit => characterLimit;

    public KrText LocaKey { get => locaKey; set => locaKey = value; }

    public KrText GetLocaKey() => locaKey;

    public void SetupAutoScroll() => hasAutoScroll = autoScroll;

    public string text { get => Content; set => Content = value; }

    public override string Content
    {
        get => base.Content;
        set
        {
            value ??= "";
            if (characterLimit > 0 && value.Length > characterLimit) value = value[..characterLimit];
            IsUpperCase = uppercase;
            base.Content = uppercase ? value.Replace('ı', 'I') : value;
            if (IsActiveAndEnabled) FollowDevice();
            if (autoScroll) autoScroll.RefreshLayout(instant: false);
        }
    }

    private bool IsStatic => locaMode == LocaMode.Static && locaKey != KrText.Undefined;

    /// <summary>Shows this text from now on, in whatever language the player chooses.</summary>
    public void SetLocaKey(KrText key)
    {
        locaMode = LocaMode.Static;
        locaKey = key;
        if (IsActiveAndEnabled) FollowLanguage(); // else becoming active does it
    }

    public void UpdateTranslation()
    {
        if (IsStatic && KrTextManager.isInitialized) Content = locaKey.Translate();
    }

    private void OnLocaChanged(KrLanguageChangedArgs args) => UpdateTranslation();

    protected override void OnEnable()
    {
        base.OnEnable();
        FollowLanguage();
        FollowDevice();
    }

    /// <summary>A text that names controls shows those of the device in hand. Most texts name none, and needn't listen.</summary>
    private void FollowDevice()
    {
        bool namesControls = ControlIcons.AreIn(Content);
        if (namesControls == isFollowingDevice) return;
        isFollowingDevice = namesControls;
        if (!namesControls)
        {
            StopFollowingDevice();
            return;
        }
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
        ControlIcons.CrossChanged.Add(ReadAnew);
        ReadAnew();
    }

    private void StopFollowingDevice()
    {
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        ControlIcons.CrossChanged.Remove(ReadAnew);
    }

    private void OnDeviceChanged(UsedDevice device) => ReadAnew();

    private void FollowLanguage()
    {
        if (!IsStatic) return;
        if (!isListening) KrEvents.LanguageChanged += OnLocaChanged;
        isListening = true;
        UpdateTranslation();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        KrEvents.LanguageChanged -= OnLocaChanged;
        if (isFollowingDevice) StopFollowingDevice();
        isFollowingDevice = false;
        isListening = false;
    }
}
