/*
 * Builds one row of the quick selection list, fills it with an entry and turns presses on it into
 * that entry's callbacks. Build lays out the row and calls Wire to hook up the button once; after
 * that SetupItem may be called repeatedly to show another entry. The press handlers read whichever
 * entry SetupItem stored last, so a row has to be set up before it can be pressed. Both also go
 * through the owning list, which they ask to close.
 */
using Kr.MachineSystem;
using static Kr.UI.KrUIQuickSelection;

namespace Kr.UI;

/// <summary>A row of the quick selection.</summary>
public sealed class KrUIQuickSelectionItem : KrBehaviour
{
    internal const float Height = 104;

    private const float PictureWidth = 128, TypeWidth = 188, Gap = 12;

    public KrUIQuickSelection quickSelection = null!;
    public Image icon = null!, iconIndicator = null!;
    public KrUIButton button = null!;
    public KrUIText labelName = null!, labelType = null!;

    /// <summary>Marks the current machine, view or place.</summary>
    public KrUIAnimationControl aniControlHighlight = null!;

    /// <summary>
    /// Null until the first SetupItem; both press handlers rely on it being set.
    /// </summary>
    private ItemData? item;
    private bool isInUse;
    private LoadedPicture picture = null!;
    /// <summary>
    /// The name's width as built. SetupItem computes from this base, since adding to the current
    /// width would make the label grow with each new entry.
    /// </summary>
    private float nameWidth;

    internal static KrUIQuickSelectionItem Build(KrUIQuickSelection list)
    {
        Kit row = Kit.Row(list.scrollView, Height);
        Image plate = row.Plate(row.Area, Palette.Ground, name: "Item");
        Kit kit = row.In(plate, row.Area);
        KrUIButton button = plate.Object.Add<KrUIButton>();
        ControlLook.On(button, plate, new(Palette.Ground, Palette.Raised, Palette.Ground) { Focused = Palette.Raised }, shrinks: false);
        Image mark = kit.Plate(new(0, 0, 8, Height), Palette.Yellow.WithAlpha(0), 4, "Mark");
        mark.IsPointerTarget = false;
        Area place = row.Area.Inset(24, 8), pictured = place.CutLeft(PictureWidth, 20);
        return row.Parent.Add<KrUIQuickSelectionItem>(i =>
        {
            i.quickSelection = list;
            i.button = button;
            i.icon = kit.Picture(null, pictured, Kit.Corner);
            i.icon.IsPointerTarget = false;
            i.picture = LoadedPicture.On(i.icon);
            i.iconIndicator = kit.Icon("x50_Icons_Clock", place.Right - 18, place.MiddleY, 36, Color.Clear);
            // Taken off only after the indicator was placed from the full right edge, so that the
            // two labels cut next stop short of it.
            place.Width -= 48;
            i.labelType = kit.Label<KrUIText>(place.CutRight(TypeWidth, Gap), "", Lettering.Small, Palette.SoftText, TextAlign.Right);
            i.labelName = kit.Label<KrUIText>(place, "", Lettering.Body, Palette.Text);
            i.labelName.BoldColors = true;
            i.nameWidth = place.Width;
            // Pinned by its left edge, so that a new width in SetupItem extends the name only to
            // the right.
            i.labelName.UiRect.Pin(new(0, 0.5f), new(0, 0.5f), new(place.X - row.Area.X, 0), new(place.Width, place.Height));
            i.aniControlHighlight = mark.Object.Add<KrUIAnimationControl>(c =>
                c.colorAnimations = [new() { graphic = mark, highlightColor = Palette.Yellow, disabledColor = mark.Color }]);
            i.Wire();
        });
    }

    private void Wire()
    {
        aniControlHighlight.Init();
        button.onClick += () =>
        {
            // An entry already in use isn't chosen again; the tap then just closes the list.
            if (!isInUse) item!.callback();
            quickSelection.CloseSelection();
        };
        button.onLongPress += HoldItem;
    }

    private void HoldItem()
    {
        // Kept in a local because the list closes before the callback runs: the pressed entry is
        // still the one called, even if the row gets another in between.
        ItemData held = item!;
        // A place is offered in any case, a machine only if it isn't temporary, and other types
        // not at all; for those the list stays open.
        bool isOffered = quickSelection.SelectionType == QuickSelectionType.Location
            || quickSelection.SelectionType == QuickSelectionType.Machine && held.machineExistence != KrMachineExistence.Temporary;
        if (!isOffered) return;
        quickSelection.CloseSelection();
        held.longPressCallback?.Invoke();
    }

    public void SetupItem(ItemData itemData, QuickSelectionType selectionType)
    {
        item = itemData;
        ShowIcon(itemData);
        (iconIndicator.Sprite, iconIndicator.Color) = selectionType != QuickSelectionType.Machine
            ? (null, KrUIHelper.COLOR_TRANSPARENT)
            : itemData.machineExistence switch
            {
                KrMachineExistence.Rented => (KrUIManager.GetIcon(KrSprite.x50_Icons_Clock), KrUIHelper.COLOR_YELLOW),
                KrMachineExistence.Temporary => (KrUIManager.GetIcon(KrSprite.x50_Icons_TutorialCourse), KrUIHelper.COLOR_YELLOW),
                _ => (null, (Color)KrUIHelper.COLOR_TRANSPARENT),
            };
        labelName.Content = itemData.itemName;
        bool isPlace = selectionType == QuickSelectionType.Location;
        labelType.Content = isPlace ? "" : itemData.itemType;
        // Room that the type leaves unused goes to the name: a type 60 wide frees 188 - 60 = 128,
        // one wider than 188 frees 0, so the name never gets narrower than it was built.
        float besideType = TypeWidth - MathF.Min(TypeWidth, labelType.PreferredWidth);
        labelName.UiRect.Width = nameWidth + besideType + (isPlace ? Gap : 0);
        SetAnimationActive(itemData.isSelected);
        isInUse = itemData.isInUse;
        button.SetEnabled(itemData.isEnabled, keepFunctionalityActive: true);
    }

    private void ShowIcon(ItemData itemData)
    {
        bool isPicture = itemData.picture.Length > 0;
        icon.CoversArea = isPicture;
        icon.PreservesAspect = !isPicture;
        // Also called without a picture, and before the sprite and colour are set below, so that
        // for an icon those two have the last word.
        picture.Show(itemData.picture);
        if (isPicture) return;
        icon.Sprite = itemData.icon;
        icon.Color = Color.White;
    }

    public void SetActive(bool active) => Object.SetActive(active);

    public void SetAnimationActive(bool value) =>
        aniControlHighlight.InstantTransition(value ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Default);

    [Unused]
    public void SetEnabled(bool enabled)
    {
        isInUse = false;
        button.SetEnabled(enabled);
    }

    [Unused] public void ExecuteItem() => button.onClick.Invoke();
}
