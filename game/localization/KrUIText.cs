using System.Text.RegularExpressions;
using Kr.Localization;

namespace Kr.UI;

/// <summary>A text of the interface. It may show one of the game's texts and then follows the player's language.</summary>
public partial class KrUIText : Text
{
    /// <summary>Static shows the text of the id and keeps it current; otherwise the owner sets the text.</summary>
    public enum LocaMode { None = 0, Static = 1, Dynamic = 2 }

    [Unused] public bool uppercase;

    /// <summary>Longer texts are cut; 0 for no limit.</summary>
    [Unused] public int characterLimit;

    public LocaMode locaMode;
    public KrText locaKey;

    /// <summary>Moves the text along when it is too long for its frame.</summary>
    public KrUIAutoScrollContent? autoScroll;

    private bool isListening, isFollowingDevice;

    /// <summary>The text moves along; set by <see cref="SetupAutoScroll"/>.</summary>
    private bool hasAutoScroll;

    private static readonly Dictionary<string, string> controllerIcons = new()
    {
        ["xbutton"] = "btn_X", ["ybutton"] = "btn_Y", ["abutton"] = "btn_A", ["bbutton"] = "btn_B",
        ["bumperleft"] = "bumper_left", ["bumperright"] = "bumper_right", ["buttonmenu"] = "btn_menu", ["buttonselect"] = "btn_select",
        ["buttonstickleft"] = "btn_stick_left", ["buttonstickright"] = "btn_stick_right", ["stickleft"] = "stick_left",
        ["stickright"] = "stick_right", ["triggerleft"] = "trigger_left", ["triggerright"] = "trigger_right",
        ["dpadup"] = "dpad_up", ["dpaddown"] = "dpad_down", ["dpadleft"] = "dpad_left", ["dpadright"] = "dpad_right",
    };

    public void SetupAutoScroll() => hasAutoScroll = autoScroll;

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
        if (IsActiveAndEnabled) FollowLanguage(); // otherwise becoming active does it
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

    // Keys and gamepad buttons inside texts.

    [GeneratedRegex("{(ICON|KEY)\\.([^\\}]*)}")]
    private static partial Regex IconTag { get; }

    /// <summary>
    /// "{ICON.AButton}" becomes the tag of a picture. "{KEY.State}" becomes one that shows the control of the device in hand.
    /// </summary>
    public static string ReplaceIconTag(string unformattedText) => IconTag.Replace(unformattedText, static match =>
    {
        string name = match.Groups[2].Value;
        return match.Groups[1].Value == "KEY" ? ControlIcons.TagOf(name) : $"<sprite={GetSpriteAtlas()} name={GetSpriteName(name)}/>";
    });

    /// <summary>All pictures are found by their names alone.</summary>
    public static string GetSpriteAtlas() => "";

    public static string GetSpriteName(string locaIconName)
    {
        if (controllerIcons.TryGetValue(locaIconName.ToLowerInvariant(), out string? glyph)) return $"\"xbox_{glyph}\"";
        Log.Warning($"locaIconName = {locaIconName} not found.");
        return "\"xbox\"";
    }

    // None of these changes the text id that the component follows.

    public void SetText(KrText locaKey) => Content = locaKey.Translate();
}
