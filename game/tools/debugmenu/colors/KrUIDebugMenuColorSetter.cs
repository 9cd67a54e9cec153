/*
 * Edits a colour that is held twice, as hsva and as rgba, and keeps the two in agreement. A
 * slider's callback changes one form, UpdateRGBValues or UpdateHSVValues works out the other and
 * moves its sliders, and UpdateColor passes the result to FocusColorData and the owner's plate.
 * While the program moves sliders, disableListeners keeps their callbacks from answering.
 * InitValues loads a colour without passing it on. Opening and closing go through the object's
 * active state, to which OnEnable and OnDisable tie button B and the focus.
 */
using System.Globalization;
using static Kr.KrInputManager;
using static Kr.UI.KrUIControllerFocus;

namespace Kr.UI;

/// <summary>Edits one colour of the focus frames, by its hue or its red, green and blue. Every move is seen at once.</summary>
public sealed class KrUIDebugMenuColorSetter : KrBehaviour
{
    private const float RowHeight = 48;

    /// <summary>Hue, saturation, value and alpha, and the same colour as red, green, blue and alpha. All from 0 to 1.</summary>
    public Vector4 hsva, rgba;

    public Color initialColor;
    public KrUIDebugMenuSlider hueSlider = null!, saturationSlider = null!, valueSlider = null!;
    public KrUIDebugMenuSlider redSlider = null!, greenSlider = null!, blueSlider = null!, alphaSlider = null!;
    /// <summary>
    /// The field being edited. While it is null, moves of the sliders change the editor but no
    /// focus colour.
    /// </summary>
    public KrUIDebugMenuColorField? owner;
    public InputField inputField = null!;

    /// <summary>The sliders are being moved by the program.</summary>
    private bool disableListeners;

    public static KrUIDebugMenuColorSetter Build(Kit parent, Area at)
    {
        Kit kit = parent.Group(at, "Editor");
        KrUIDebugMenuColorSetter setter = null!;
        // Must come before the rows. The lambdas read the variable when a slider moves, but
        // setter.SetAlpha is bound to the instance at once.
        kit.Parent.Add<KrUIDebugMenuColorSetter>(s => setter = s);
        setter.hueSlider = Row(kit, ref at, "Hue", 1, value => setter.SetShade(0, value));
        setter.saturationSlider = Row(kit, ref at, "Saturation", 1, value => setter.SetShade(1, value));
        setter.valueSlider = Row(kit, ref at, "Value", 1, value => setter.SetShade(2, value));
        setter.alphaSlider = Row(kit, ref at, "Alpha", 1, setter.SetAlpha);
        setter.redSlider = Row(kit, ref at, "Red", 255, value => setter.SetPart(0, value));
        setter.greenSlider = Row(kit, ref at, "Green", 255, value => setter.SetPart(1, value));
        setter.blueSlider = Row(kit, ref at, "Blue", 255, value => setter.SetPart(2, value));
        setter.inputField = kit.Field(at.CutTop(RowHeight + 8), "", "#RRGGBBAA");
        setter.inputField.Ended.Add(setter.OnInputField);
        // Starts closed; EditColor on the chooser opens it.
        kit.Parent.SetActive(false);
        return setter;
    }

    /// <summary>
    /// The column is passed by ref, so each call takes 48 and a gap of 8 off its top and the next
    /// row lands below.
    /// </summary>
    private static KrUIDebugMenuSlider Row(Kit kit, ref Area column, string name, float max, Action<float> changed)
    {
        Area row = column.CutTop(RowHeight, 8);
        kit.Label(row.CutLeft(160, 12), name, Lettering.Small, Palette.Text);
        return KrUIDebugMenuSlider.Build(kit, row, 0, max, changed);
    }

    /// <summary>
    /// The part is the index in the vector: 0 hue, 1 saturation, 2 value.
    /// </summary>
    private void SetShade(int part, float value)
    {
        if (disableListeners) return;
        hsva[part] = value;
        UpdateRGBValues();
    }

    private void SetPart(int part, float value)
    {
        if (disableListeners) return;
        // The slider runs to 255, the vector to 1: a value of 51 is stored as 0.2.
        rgba[part] = value / 255;
        UpdateHSVValues();
    }

    /// <summary>
    /// Alpha is the same in both forms, so it is written to both and nothing has to be converted.
    /// </summary>
    private void SetAlpha(float value)
    {
        if (disableListeners) return;
        hsva.W = value;
        rgba.W = value;
        UpdateColor();
        ColorToHex();
    }

    public void InitValues(Color color)
    {
        disableListeners = false;
        initialColor = color;
        rgba = color;
        hsva = Hsv.From(color);
        UpdateSliders();
    }

    public void UpdateSliders()
    {
        // Without the flag, placing the hue slider would run SetShade, which would work out rgba
        // anew while the other sliders still show the former colour.
        disableListeners = true;
        ShowShade();
        ShowParts();
        alphaSlider.slider.NormalizedValue = rgba.W;
        disableListeners = false;
    }

    private void ShowShade()
    {
        hueSlider.slider.NormalizedValue = hsva.X;
        saturationSlider.slider.NormalizedValue = hsva.Y;
        valueSlider.slider.NormalizedValue = hsva.Z;
    }

    /// <summary>
    /// NormalizedValue goes from 0 to 1 whatever the slider's own range, so a part of 0.2 puts a
    /// slider that ends at 255 on 51.
    /// </summary>
    private void ShowParts()
    {
        redSlider.slider.NormalizedValue = rgba.X;
        greenSlider.slider.NormalizedValue = rgba.Y;
        blueSlider.slider.NormalizedValue = rgba.Z;
    }

    /// <summary>The hue was moved. The colour becomes opaque.</summary>
    public void UpdateRGBValues()
    {
        // Hue 1/3 with saturation and value at 1 gives 0, 1, 0, pure green.
        rgba = Hsv.ToColor(hsva.X, hsva.Y, hsva.Z);
        disableListeners = true;
        ShowParts();
        disableListeners = false;
        UpdateColor();
        ColorToHex();
    }

    public void UpdateHSVValues()
    {
        // The alpha of hsva is carried over. A grey has no hue, so equal red, green and blue set
        // hue and saturation to 0. Red 1, green 0.5 and blue 0 give a hue of 0.5 / 6, about 0.083.
        hsva = Hsv.From(ColorOf(rgba)) with { W = hsva.W };
        disableListeners = true;
        ShowShade();
        disableListeners = false;
        UpdateColor();
        ColorToHex();
    }

    private static Color ColorOf(Vector4 parts) => new(parts.X, parts.Y, parts.Z, parts.W);

    public void UpdateColor()
    {
        if (!owner) return;
        // The stored colour and the plate in the row are separate copies, so both are written.
        FocusColorData.ChangeColor(owner.fieldIndex, ColorOf(rgba));
        owner.colorRect.Color = ColorOf(rgba);
    }

    public void ColorToHex() =>
        inputField.SetQuietly($"#{ToByte(rgba.X):X2}{ToByte(rgba.Y):X2}{ToByte(rgba.Z):X2}{ToByte(rgba.W):X2}");

    /// <summary>
    /// Cuts off the fraction: 0.5 gives 127, written as 7F, and only a full 1 gives FF.
    /// </summary>
    private static int ToByte(float part) => (int)(part * 255);

    /// <summary>Takes #RRGGBB or #RRGGBBAA. The frames follow with the next move of a slider.</summary>
    public void OnInputField(string text)
    {
        string digits = text.Trim().TrimStart('#');
        // Six digits get an opaque alpha, so FF8000 becomes FF8000FF. Any other length, or a
        // character that is no hex digit, leaves the colour as it was.
        if (digits.Length == 6) digits += "FF";
        if (digits.Length != 8) return;
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint all)) return;
        // Eight hex digits fill the 32 bits exactly, with red on top. Each cast keeps the lowest
        // eight bits: for FF8000FF the shift by 16 leaves FF80, and the cast makes it 80.
        InitValues(new Color32((byte)(all >> 24), (byte)(all >> 16), (byte)(all >> 8), (byte)all));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Listens to B only while the editor is open; OnDisable takes the handler off again.
        if (KrInputManager.Instance) KrInputManager.Instance.OnButtonB += OnCancel;
    }

    protected override void OnDisable()
    {
        if (KrInputManager.Instance) KrInputManager.Instance.OnButtonB -= OnCancel;
        // The focus returns to the field that was edited, so this has to happen before the owner
        // is forgotten.
        if (owner) owner.changeButton.Select();
        owner = null;
        base.OnDisable();
    }

    public void OnCancel(ButtonState state)
    {
        if (state != ButtonState.Up) return;
        // Switching the object off runs OnDisable, which detaches this handler and hands back the
        // focus.
        Object.SetActive(false);
        foreach (KrUIDebugMenuSlider slider in (KrUIDebugMenuSlider[])
            [hueSlider, saturationSlider, valueSlider, redSlider, greenSlider, blueSlider]) slider.ClearListeners();
    }
}
