/*
 * Builds the whole row of a selection control: plate, title, two arrows, value label and the
 * wrapper that takes keys and gamepad. The parts are made first, then handed to the wrapper, and
 * Init connects the arrows last.
 */
namespace Kr.UI;

public sealed partial class KrUISelectionControl
{
    public const float Height = 84;

    private const float ValueWidth = 520, Arrow = 64;

    /// <summary>
    /// A row with its title on the left and the value between two arrows on the right. Keys to the left and right press the arrows.
    /// </summary>
    public static KrUISelectionControl Build(Kit kit, Area row)
    {
        Image plate = kit.Plate(row, Palette.Raised, name: "Choice");
        Kit inside = kit.In(plate, row);
        // The value's 520 units are cut from the right and the title keeps the rest. Two arrows of
        // 64 then leave 392 for the label, before its inset.
        Area place = row.Inset(28, 10), value = place.CutRight(ValueWidth, 24);
        KrUISelectionControl made = plate.Object.Add<KrUISelectionControl>();
        (made.titleBold, made.titleLight) = inside.TwoToneTitle(place, Lettering.Body);
        made.buttonPrevious = inside.IconButton<KrUIButton>(value.CutLeft(Arrow), "x34_Icons_Arrow", turn: 180);
        made.buttonNext = inside.IconButton<KrUIButton>(value.CutRight(Arrow), "x34_Icons_Arrow");
        made.labelSelection = inside.Label<KrUIText>(value.Inset(8, 0), "", Lettering.Strong, Palette.Text, TextAlign.Center);
        made.buttonPrevious.Navigation = made.buttonNext.Navigation = Navigation.None;
        KrUIControllerSettingsNavigationWrapper wrapper = plate.Object.Add<KrUIControllerSettingsNavigationWrapper>(
            w =>
            {
                w.decreaseButton = made.buttonPrevious;
                w.increaseButton = made.buttonNext;
            });
        ControlLook.On(wrapper, plate, Tones.Of(Palette.Raised), shrinks: false).FrameDistance = -2;
        // Init subscribes to both arrows' clicks, so it must follow their creation.
        made.Init();
        return made;
    }
}
