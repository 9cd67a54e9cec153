/*
 * Builds and drives the card of one company: portrait, level badge, cloud icon, names bar, and an
 * overlay for a place that is free or can't be read. Build makes the parts from a Kit; Init has to
 * follow, as it attaches the fade of the whole card and empties it. SetProfileData then fills the
 * card from a KrProfile, ResetSlot empties it, and ShowSlot decides whether it is seen. The
 * portrait arrives later through a routine, so its path, load and routine are kept as fields and
 * change together.
 */
using System.Collections;
using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>Shows one company: who runs it, its colour and its names.</summary>
public sealed class KrUIProfileSlot : KrBehaviour
{
    public const float Width = 392, Height = 532;

    /// <summary>
    /// What a state looks like depends on the normal value given to Fading.On. The whole card and
    /// the cloud have normal 0, so Normal hides them and Shown reveals them. The names bar has
    /// normal 1, so Normal shows it and Gone hides it.
    /// </summary>
    private const KrUIAnimation.State Shown = KrUIAnimation.State.Highlight, Normal = KrUIAnimation.State.Default,
        Gone = KrUIAnimation.State.Disabled;

    public KrUIAnimationControl aniControl = null!, aniControlBottomBar = null!, aniControlNewProfileOverlay = null!,
        aniControlCloud = null!;
    public CanvasGroup cGroup = null!;
    public Image characterImage = null!, background = null!;
    public Text labelCharacterName = null!, labelCompanyName = null!;

    private SceneObject levelBadge = null!;
    private Image plus = null!;
    private KrUIText overlayTitle = null!, overlayText = null!;
    private Text labelLevel = null!;
    /// <summary>
    /// Path, load and routine describe the same portrait. A load that is not null is held by this
    /// slot and has to be released once, when another replaces it or the portrait is cleared.
    /// </summary>
    private string spritePath = "";
    private AssetLoad<Sprite>? portrait;
    private Routine? loading;

    public static KrUIProfileSlot Build(Kit kit, Area slot)
    {
        Kit group = kit.Group(slot, "Company");
        KrUIProfileSlot made = group.Parent.Add<KrUIProfileSlot>();
        made.cGroup = group.Fader;
        group.Shadow(slot);
        made.background = group.Plate(slot, KrUIHelper.COLOR_BLACK_50);
        made.characterImage = group.Picture(null, slot, Kit.Corner);
        made.characterImage.IsPointerTarget = false;
        made.BuildBadges(group, slot);
        // CutBottom takes its strip off slot itself: of a height of 532, 404 is left. The overlay
        // therefore gets group.Area, so that it covers the whole card.
        made.BuildBottomBar(group, slot.CutBottom(128));
        made.BuildNewProfileOverlay(group, group.Area);
        return made;
    }

    private void BuildBadges(Kit kit, Area slot)
    {
        Kit level = kit.Group(Area.Around(slot.X + 52, slot.Y + 52, 32), "Level");
        level.Disc(level.Area.MiddleX, level.Area.MiddleY, 32, Palette.DarkGlass);
        labelLevel = level.Label(level.Area, "", Lettering.Strong, Palette.Text, TextAlign.Center);
        levelBadge = level.Parent;
        Kit cloud = kit.Group(Area.Around(slot.Right - 50, slot.Y + 52, 23), "Cloud");
        cloud.Icon("x45_Icons_Cloud", cloud.Area.MiddleX, cloud.Area.MiddleY, 45, Palette.Text);
        aniControlCloud = Fading.On(cloud.Fader, normal: 0);
    }

    private void BuildBottomBar(Kit kit, Area place)
    {
        Kit bar = kit.Group(place, "Names");
        bar.Plate(place, Palette.Ground);
        bar.Plate(place with { Height = 12 }, Palette.Ground, 0);
        Area names = place.Inset(24, 18);
        labelCharacterName = bar.Label(names.CutTop(48), "", Lettering.Heading, Palette.Text);
        labelCompanyName = bar.Label(names, "", Lettering.Small, Palette.SoftText);
        // The names are typed by the player, so they are shown as they stand and not read as
        // markup.
        labelCharacterName.IsRich = false;
        labelCompanyName.IsRich = false;
        aniControlBottomBar = Fading.On(bar.Fader, normal: 1);
    }

    private void BuildNewProfileOverlay(Kit kit, Area slot)
    {
        Kit empty = kit.Group(slot, "New company");
        empty.Plate(slot, KrUIHelper.COLOR_BLACK_50);
        empty.Outline(slot, Palette.Edge, 3);
        empty.Disc(slot.MiddleX, slot.Y + 212, 64, Palette.Control);
        plus = empty.Icon("x98_Icons_Plus", slot.MiddleX, slot.Y + 212, 64, Palette.Text);
        Area text = slot.Inset(24, 0) with { Y = slot.Y + 320, Height = 180 };
        overlayTitle = empty.Label<KrUIText>(text.CutTop(52, 4), "", Lettering.Heading, Palette.Text, TextAlign.Center);
        overlayText = empty.Paragraph<KrUIText>(text, "", Lettering.Small, Palette.SoftText, TextAlign.Center);
        aniControlNewProfileOverlay = Fading.On(empty.Fader, normal: 1);
    }

    public override void Init()
    {
        // The card is transparent before its fade is attached, and stays unseen until
        // ShowSlot(true).
        cGroup.Alpha = 0;
        aniControl = Fading.On(cGroup, normal: 0);
        ResetSlot();
        ShowNewProfileOverlay(false);
    }

    /// <summary>
    /// Leaves the overlay and the card's own visibility alone, which is why Init hides the overlay
    /// itself. The old level text stays as well, but its badge is off until SetProfileData has
    /// written a new one.
    /// </summary>
    public void ResetSlot()
    {
        labelCharacterName.Content = labelCompanyName.Content = "";
        levelBadge.SetActive(false);
        ShowBottomBar(false);
        ShowCloudIcon(false);
        background.Color = KrUIHelper.COLOR_BLACK_50;
        ClearCharacterSprite();
    }

    public void SetProfileData(KrProfileSlot slot, bool showCloud, bool showBottomBar)
    {
        KrProfile profile = KrProfileManager.GetProfile(slot);
        SetCharacterSpritePath(profile.GetCurrentCharacterIconResourcePath(large: true));
        SetCompanyColor(profile.companyColor);
        labelCharacterName.Content = profile.profileName;
        labelCompanyName.Content = profile.companyName;
        labelLevel.Content = profile.PlayerLevel.ToString();
        // The badge goes with the names bar, and a new company has none even while its names are
        // shown.
        levelBadge.SetActive(showBottomBar && !profile.newProfile);
        ShowNewProfileOverlay(false);
        ShowBottomBar(showBottomBar);
        ShowCloudIcon(showCloud && profile.useCloudSync);
    }

    /// <summary>
    /// Stops the earlier routine before starting the next, so that a slow load can't put its
    /// picture over a later choice. The same path returns at once and keeps the load that is
    /// running or done.
    /// </summary>
    public void SetCharacterSpritePath(string path)
    {
        if (path == spritePath) return;
        loading?.Stop();
        if (portrait is not null) Resources.Release(portrait); // it stays in sight until the new one has come
        spritePath = path;
        portrait = Resources.LoadAsync<Sprite>(path);
        loading = KrUIManager.Instance.StartRoutine(Show(portrait));
    }

    /// <summary>
    /// Waits for the load, then sets the colour to white, because ClearCharacterSprite leaves the
    /// image transparent and the sprite alone would not be seen.
    /// </summary>
    private IEnumerator Show(AssetLoad<Sprite> load)
    {
        yield return load;
        characterImage.Color = Color.White;
        characterImage.Sprite = load.Result;
    }

    /// <summary>
    /// The image drops the sprite before the load is released. The path is forgotten too, or
    /// SetCharacterSpritePath would take the same path for one already loaded and the image would
    /// stay empty.
    /// </summary>
    public void ClearCharacterSprite()
    {
        characterImage.Color = Color.Clear;
        characterImage.Sprite = null;
        loading?.Stop();
        loading = null;
        if (portrait is not null) Resources.Release(portrait);
        portrait = null;
        spritePath = "";
    }

    public void SetCompanyColor(Color32 color) => background.Color = color;

    public void ShowSlot(bool show)
    {
        aniControl.StartAnimation(show ? Shown : Normal, instant: true);
        // A card that is faded out would still catch the pointer, so input goes on and off with
        // it.
        cGroup.Interactable = cGroup.BlocksPointer = show;
    }

    public void ShowBottomBar(string characterName, string companyName, bool show)
    {
        labelCharacterName.Content = characterName;
        labelCompanyName.Content = companyName;
        // One name is enough for the bar; with two empty ones 0 + 0 > 0 is false, and it stays
        // hidden even if show is true.
        ShowBottomBar(show && characterName.Length + companyName.Length > 0);
    }

    public void ShowBottomBar(bool show) => aniControlBottomBar.StartAnimation(show ? Normal : Gone, instant: false);

    public void ShowCloudIcon(bool show) => aniControlCloud.StartAnimation(show ? Shown : Normal, instant: false);

    public void ShowNewProfileOverlay(bool show) =>
        ShowOverlay(show, KrText.startScreen_newCompany, KrText.startScreen_newCompanyText, isFree: true);

    /// <summary>Says that there may be a company here which can't be read now.</summary>
    public void ShowOutOfReach(KrProfile profile)
    {
        (KrText title, KrText text) = WhyOutOfReach(profile);
        ShowOverlay(true, title, text, isFree: false);
    }

    internal static (KrText Title, KrText Text) WhyOutOfReach(KrProfile profile) =>
        profile.IsOfLaterGame ? (KrText.startScreen_laterGame, KrText.startScreen_laterGameText)
        : (KrText.startScreen_outOfReach, KrText.startScreen_outOfReachText);

    /// <summary>
    /// Sets the texts even when the overlay is being hidden. The plus marks a place where a company
    /// can be founded, so it is off when the overlay only explains why one can't be read.
    /// </summary>
    private void ShowOverlay(bool show, KrText title, KrText text, bool isFree)
    {
        overlayTitle.SetLocaKey(title);
        overlayText.SetLocaKey(text);
        plus.Object.SetActive(isFree);
        aniControlNewProfileOverlay.StartAnimation(show ? Shown : Gone, instant: true);
    }
}
