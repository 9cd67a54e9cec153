/*
 * Keeps the listed texts at one common size while enabled. A changed text, or enabling the group,
 * starts one coroutine that lets each text size itself between the limits, waits a frame and then
 * fixes them at the smallest result.
 */
using System.Collections;

namespace Kr.UI;

/// <summary>Gives several world texts one size: that at which the longest of them fits.</summary>
public sealed class KrUIWorldTextGroup : KrBehaviour
{
    public KrUIWorldText[] texts = [];
    public float minSize = 1, maxSize = 200;

    /// <summary>
    /// Set from the first change until the sizes are fixed, so texts that change together share one
    /// check.
    /// </summary>
    private bool isChecking;

    protected override void OnEnable()
    {
        base.OnEnable();
        foreach (KrUIWorldText text in texts) text.textHasChanged += OnTextHasChanged;
        OnTextHasChanged(null);
    }

    protected override void OnDisable()
    {
        foreach (KrUIWorldText text in texts) text.textHasChanged -= OnTextHasChanged;
        isChecking = false;
        base.OnDisable();
    }

    private void OnTextHasChanged(KrUIWorldText? sender)
    {
        if (isChecking || texts.Length == 0) return;
        isChecking = true;
        StartRoutine(Check());
    }

    private IEnumerator Check()
    {
        yield return null;
        foreach (KrUIWorldText text in texts)
        {
            text.IsAutoSized = true;
            text.MinSize = minSize;
            text.MaxSize = maxSize;
        }
        yield return null;
        // Fitted sizes of 40, 25 and 60 give 25 to all three.
        float size = texts.Min(static text => text.FittedSize);
        foreach (KrUIWorldText text in texts)
        {
            text.IsAutoSized = false;
            text.Size = size;
        }
        isChecking = false;
    }
}
