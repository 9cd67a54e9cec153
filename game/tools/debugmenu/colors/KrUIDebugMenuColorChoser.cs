/*
 * Offers the focus colours as a row of fields and opens an editor for one of them. Build makes the
 * reset button and the closed editor; Init must follow, as it creates the fields. The mouse and
 * the gamepad both end in ActivateColor or EditColor on the chooser, with the field's index as the
 * only argument. FocusColorData holds the colours and the current choice, and the plates are
 * painted copies that must be updated along with it.
 */
using static Kr.KrInputManager;
using static Kr.UI.KrUIControllerFocus;

namespace Kr.UI;

/// <summary>The colours of the focus frames in a row: a click chooses one, a right click edits it.</summary>
public sealed class KrUIDebugMenuColorChoser : KrBehaviour
{
    private const float FieldHeight = 60;

    /// <summary>
    /// A field's place here equals its fieldIndex and its colour's place in FocusColors. EditColor
    /// relies on this, so the list must not be sorted or thinned out.
    /// </summary>
    public readonly List<KrUIDebugMenuColorField> fields = [];
    public KrUIDebugMenuColorSetter colorSetter = null!;
    public KrUIButton resetColorsButton = null!;

    private Kit kit;
    private Area row;

    /// <summary>
    /// The row is cut from the top of the area, the reset button from the right of that row, and
    /// the editor gets what lies below. The row and the kit are kept for Init.
    /// </summary>
    public static KrUIDebugMenuColorChoser Build(Kit parent, Area at)
    {
        Kit all = parent.Group(at, "Colours");
        var chooser = all.Parent.Add<KrUIDebugMenuColorChoser>();
        chooser.kit = all;
        chooser.row = at.CutTop(FieldHeight, 16);
        chooser.resetColorsButton = all.Button<KrUIButton>(chooser.row.CutRight(150, 16), "Reset");
        chooser.colorSetter = KrUIDebugMenuColorSetter.Build(all, at);
        return chooser;
    }

    public override void Init()
    {
        // Shares the row evenly among the colours with gaps of 8. The loop appends, so a second
        // call would double the fields.
        Area[] places = row.Columns(FocusColorData.FocusColors.Count, 8);
        for (int i = 0; i < places.Length; i++) fields.Add(KrUIDebugMenuColorField.Build(kit, places[i], this, i));
        UpdateFields();
        resetColorsButton.onClick += RestoreDefault;
    }

    /// <summary>The colour in use bears a check mark.</summary>
    public void UpdateFields()
    {
        foreach (KrUIDebugMenuColorField field in fields)
            field.check.Color = field.fieldIndex == FocusColorData.CurrentPointer ? KrUIHelper.COLOR_WHITE : KrUIHelper.COLOR_TRANSPARENT;
    }

    public void ActivateColor(int index)
    {
        // Set first, because UpdateFields and the info panel both read CurrentPointer.
        FocusColorData.CurrentPointer = index;
        UpdateFields();
        KrUIManager.Instance.DebugInfo.ShowColorInfo();
        if (colorSetter.Object.ActiveSelf) colorSetter.InitValues(FocusColorData.FocusColors[index]);
    }

    public void EditColor(int index)
    {
        // With no owner the editor's UpdateColor does nothing, so opening and loading cannot write
        // into the field edited before. The new owner is set last, when the sliders already show
        // its colour.
        colorSetter.owner = null;
        colorSetter.Object.SetActive(true);
        colorSetter.hueSlider.Select();
        colorSetter.InitValues(FocusColorData.FocusColors[index]);
        colorSetter.owner = fields[index];
    }

    public void RestoreDefault()
    {
        // Closing the editor gives the focus back to its owner's button; the last line then moves
        // it to the first field, so it has to come after. The plates do not follow ResetColors by
        // themselves and are repainted. At least one colour is required.
        colorSetter.Object.SetActive(false);
        FocusColorData.ResetColors();
        foreach (KrUIDebugMenuColorField field in fields) field.colorRect.Color = FocusColorData.FocusColors[field.fieldIndex];
        fields[0].changeButton.Select();
    }

    public void ClearListeners()
    {
        foreach (KrUIDebugMenuColorField field in fields) field.ClearListeners();
    }
}

/// <summary>One colour of the row.</summary>
public sealed class KrUIDebugMenuColorField : KrBehaviour
{
    public Image colorRect = null!, check = null!;
    public KrUIButton changeButton = null!;
    public KrUIDebugMenuColorChoser parent = null!;
    public int fieldIndex = -1;

    /// <summary>
    /// The plate is at once the picture, the object that carries the field and the area to press.
    /// The check mark starts out clear, and UpdateFields shows it by colour alone.
    /// </summary>
    public static KrUIDebugMenuColorField Build(Kit kit, Area at, KrUIDebugMenuColorChoser parent, int index)
    {
        Image plate = kit.Plate(at, FocusColorData.FocusColors[index], name: $"Colour {index}");
        var field = plate.Object.Add<KrUIDebugMenuColorField>();
        field.colorRect = plate;
        field.check = kit.In(plate, at).Icon("x50_Icons_check", at.MiddleX, at.MiddleY, 34, Color.Clear);
        field.changeButton = kit.Pressable<KrUIButton>(plate);
        field.parent = parent;
        field.fieldIndex = index;
        field.changeButton.onPointerDown.Add(field.OnClick);
        field.changeButton.SelectionListener += field.OnSelect;
        return field;
    }

    /// <summary>
    /// Acts as the button goes down. Other mouse buttons are ignored.
    /// </summary>
    public void OnClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) parent.ActivateColor(fieldIndex);
        else if (e.Button == PointerButton.Right) parent.EditColor(fieldIndex);
    }

    /// <summary>A and X of the gamepad stand for the two clicks. Only the field selected last hears them.</summary>
    public void OnSelect()
    {
        // Clears the whole row, this field included. Selecting the same field twice therefore
        // still leaves one handler for each button.
        parent.ClearListeners();
        KrInputManager.Instance.OnButtonA += OnControllerConfirm;
        KrInputManager.Instance.OnButtonX += OnControllerFilter;
        if (parent.colorSetter.Object.ActiveSelf) parent.colorSetter.InitValues(colorRect.Color);
    }

    public void OnControllerConfirm(ButtonState state)
    {
        if (state == ButtonState.Up) parent.ActivateColor(fieldIndex);
    }

    public void OnControllerFilter(ButtonState state)
    {
        if (state == ButtonState.Up) parent.EditColor(fieldIndex);
    }

    public void ClearListeners()
    {
        // The input manager can be gone already when the page closes, and then there is nothing to
        // detach from.
        if (!KrInputManager.Instance) return;
        KrInputManager.Instance.OnButtonA -= OnControllerConfirm;
        KrInputManager.Instance.OnButtonX -= OnControllerFilter;
    }
}
