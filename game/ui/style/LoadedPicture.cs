using System.Collections;

namespace Kr.UI;

/// <summary>
/// Shows delivered pictures on an image, one after the other. Each is loaded in the background, so that a list of them scrolls without a
/// stop, and given back when the next takes its place.
/// </summary>
public sealed class LoadedPicture : KrBehaviour
{
    private Image image = null!;
    private string path = "";
    private bool isLoaded;

    /// <summary>Grows when something else is wanted: what comes then has come too late.</summary>
    private int turn;

    public static LoadedPicture On(Image image) => image.Object.Add<LoadedPicture>(made => made.image = image);

    /// <summary>Empty for no picture.</summary>
    public void Show(string wanted)
    {
        if (wanted == path) return;
        Forget();
        if (!Resources.Exists<Sprite>(wanted)) return;
        path = wanted;
        KrUIManager.Instance.StartRoutine(Load(wanted, turn));
    }

    private IEnumerator Load(string wanted, int ticket)
    {
        AssetLoad<Sprite> picture = Resources.LoadAsync<Sprite>(wanted);
        while (!picture.IsOver) yield return null;
        if (ticket == turn) Appear(picture.Result);
        else Resources.Release<Sprite>(wanted);
    }

    private void Appear(Sprite? sprite)
    {
        isLoaded = true;
        image.Sprite = sprite;
        if (sprite is null) return;
        Motion.Start(this, Motion.Focus, Ease.Out, share => image.Color = Color.White.WithAlpha(share), key: "appear");
    }

    private void Forget()
    {
        if (isLoaded) Resources.Release<Sprite>(path);
        isLoaded = false;
        turn++;
        path = "";
        image.Sprite = null;
        image.Color = Color.Clear;
    }

    protected override void OnDestroy()
    {
        Forget();
        base.OnDestroy();
    }
}
