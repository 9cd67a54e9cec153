/*
 * Celebrates a paragon level with a large icon that is fetched on demand. BuildBadge makes the
 * picture hidden, and OpenWindow starts LoadIcon and shows the text without waiting for it.
 * LoadIcon puts the sprite in once it has arrived, and Leave gives it back and hides the picture
 * for the next opening.
 */
using System.Collections;
using Kr.Localization;

namespace Kr.UI;

/// <summary>Congratulates the player on a level beyond the last one.</summary>
public sealed class KrUIParagonLevelUpWindow : KrUILevelWindow<KrUIParagonLevelUpWindow.KrUIParagonLevelUpWindowData>
{
    public sealed class KrUIParagonLevelUpWindowData(int level) : KrUIWindowData
    {
        public int level = level;

        public override KrUISoundId WindowOpenSound => KrUISoundId.LEVEL_UP;
    }

    public const string PARAGON_ICON_PATH = "UI/Menu/356x356_Paragon";

    private const float IconSize = 356;

    /// <summary>Loaded only while the window is open.</summary>
    public Image paragonIcon = null!;

    /// <summary>
    /// Set just before the load is requested and cleared in Leave, so a request is matched by one
    /// release, and nothing is released when the sprite doesn't exist.
    /// </summary>
    private bool isIconWanted;

    private protected override float Height => 460;

    private protected override KrText NumberName => KrText.paragonLevel;

    private protected override void BuildBadge(Kit kit, Area side)
    {
        paragonIcon = kit.Picture(null, side.Center(IconSize, IconSize));
        paragonIcon.IsPointerTarget = false;
        paragonIcon.Object.SetActive(false);
    }

    protected override void OpenWindow(KrUIParagonLevelUpWindowData data)
    {
        StartRoutine(LoadIcon());
        Show(data.level, KrText.ParagonFlavorText);
    }

    private IEnumerator LoadIcon()
    {
        if (!Resources.Exists<Sprite>(PARAGON_ICON_PATH)) yield break;
        isIconWanted = true;
        AssetLoad<Sprite> load = Resources.LoadAsync<Sprite>(PARAGON_ICON_PATH);
        yield return load;
        paragonIcon.Sprite = load.Result;
        // The picture stays hidden if the load has brought nothing.
        paragonIcon.Object.SetActive(load.Result);
    }

    private protected override void Leave()
    {
        // The flag decides and not the sprite, so a request that is still loading is released too.
        if (isIconWanted) Resources.Release<Sprite>(PARAGON_ICON_PATH);
        isIconWanted = false;
        paragonIcon.Sprite = null;
        paragonIcon.Object.SetActive(false);
        base.Leave();
    }
}
