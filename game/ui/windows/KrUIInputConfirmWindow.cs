/*
 * Shows a sheet with a number field and lets the player accept once six digits stand in it.
 * InitWindow ties the field to its limit, filter and change callback, and OpenWindow empties it
 * for each request. Both answers go through Answer with the action from currentData, so that must
 * be set before a button can be pressed.
 */
namespace Kr.UI;

/// <summary>Asks for a code of six digits.</summary>
public sealed class KrUIInputConfirmWindow : KrUIWindow<KrUIInputConfirmWindow.KrUIInputConfirmWindowData>
{
    private const int CodeLength = 6;

    public sealed class KrUIInputConfirmWindowData : KrUIWindowData
    {
        public string header, text, textAccept, textCancel = "";
        public Action? actionAccept, actionCancel;
        public bool acceptOnly;

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;

        /// <summary>
        /// For a question with one answer: the sheet gets no text for a cancel button, and
        /// cancelling does nothing.
        /// </summary>
        public KrUIInputConfirmWindowData(string header, string text, Action? actionAccept, string textAccept)
        {
            this.header = header;
            this.text = text;
            this.actionAccept = actionAccept;
            this.textAccept = textAccept;
            acceptOnly = true;
        }

        /// <summary>
        /// Runs the shorter constructor first, then takes back its acceptOnly.
        /// </summary>
        public KrUIInputConfirmWindowData(string header, string text, Action? actionAccept, Action? actionCancel, string textAccept,
            string textCancel)
            : this(header, text, actionAccept, textAccept)
            {
                this.actionCancel = actionCancel;
                this.textCancel = textCancel;
                acceptOnly = false;
            }
    }

    public KrUIWindowSheet sheet = null!;
    public InputField inputfield = null!;

    private KrUIInputConfirmWindowData currentData = null!;

    /// <summary>Still there when the accept action runs.</summary>
    public string CurrentToken => inputfield.Value;

    internal override void Build()
    {
        sheet = KrUIWindowSheet.Build(AddContent());
        SceneObject room = sheet.Extras.AddChild("Code");
        room.Add<LayoutElement>(e => e.SetHeight(Kit.ButtonHeight + 24));
        Area at = new(0, 24, 400, Kit.ButtonHeight);
        inputfield = new Kit(room, new(0, 0, at.Width, at.Bottom)).Field(at, "", "000000");
        FadeContent(Motion.Window, sheet.UiRect);
    }

    public override void InitWindow()
    {
        sheet.buttonAccept.onClick += OnAccept;
        sheet.buttonCancel.onClick += OnCancel;
        sheet.Above = inputfield;
        inputfield.Kind = TypedKind.WholeNumber;
        inputfield.CharacterLimit = CodeLength;
        inputfield.Validate = OnlyDigits;
        inputfield.Changed.Add(OnValueChangedCallback);
        base.InitWindow();
    }

    /// <summary>
    /// A returned '\0' drops the typed character. Digits of other scripts are turned down as well,
    /// which char.IsDigit would let through.
    /// </summary>
    private static char OnlyDigits(string text, int place, char typed) => char.IsAsciiDigit(typed) ? typed : '\0';

    /// <summary>
    /// Five digits leave the button off, six turn it on.
    /// </summary>
    private void OnValueChangedCallback(string value) => sheet.buttonAccept.SetEnabled(value.Length == CodeLength);

    protected override void OpenWindow(KrUIInputConfirmWindowData data)
    {
        currentData = data;
        inputfield.SetQuietly("");
        // The quiet change above doesn't reach the callback, so the button is switched off by
        // hand.
        OnValueChangedCallback("");
        sheet.Fill(data.header, data.text, data.textAccept, data.acceptOnly ? null : data.textCancel);
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
        inputfield.Select();
    }

    private void OnAccept() => Answer(currentData.actionAccept);

    /// <summary>
    /// The back key comes here too, so a sheet without a cancel button has to refuse it.
    /// </summary>
    private void OnCancel() { if (!currentData.acceptOnly) Answer(currentData.actionCancel); }

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, DeactivateWindow, instant: false);

    public override void OnBackButton(KrInputManager.ButtonState state) => PressByKey(sheet.buttonCancel, state, OnCancel);
}
