/*
 * Loads a toggle's picture from a path when the toggle is activated, and releases it on
 * deactivation. SetActive starts LoadSprite, which waits for the resource and passes it to
 * SetIconSprite; ClearIconSprite undoes this. They share textureSet, which tells whether a picture
 * is held.
 */
using System.Collections;

namespace Kr.UI;

/// <summary>A toggle whose picture is loaded only while it is shown, so that long lists cost little.</summary>
public sealed class KrUIImageToggle : KrUIToggle
{
    private string spritePath = "";
    private bool textureSet;
    private Routine? loadSpriteCoroutine;

    [Unused] public string GetIconSpritePath() => spritePath;

    public void SetIconSpritePath(string path)
    {
        if (path == spritePath) return;
        // The old picture goes first, because ClearIconSprite releases by spritePath. The new path
        // is loaded only by the next SetActive(true).
        if (textureSet) ClearIconSprite();
        spritePath = path;
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active == textureSet || active && spritePath.Length == 0) return;
        StopRoutine(loadSpriteCoroutine);
        if (active) loadSpriteCoroutine = StartRoutine(LoadSprite());
        else ClearIconSprite();
    }

    private IEnumerator LoadSprite()
    {
        AssetLoad<Sprite> load = Resources.LoadAsync<Sprite>(spritePath);
        yield return load;
        SetIconSprite(load.Result);
    }

    public void SetIconSprite(Sprite? sprite)
    {
        if (imgIcon)
        {
            imgIcon.Color = Color.White;
            imgIcon.Sprite = sprite;
        }
        // Set even without an icon to show it, so that ClearIconSprite still releases the path.
        textureSet = true;
    }

    public void ClearIconSprite()
    {
        if (imgIcon)
        {
            imgIcon.Color = Color.Clear;
            imgIcon.Sprite = null;
        }
        if (textureSet) Resources.Release<Sprite>(spritePath);
        textureSet = false;
    }
}
