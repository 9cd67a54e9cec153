/*
 * Shows one icon in the world, on a canvas that Create builds hidden and keeps across scenes. Both
 * SchwubbleIn methods lead to Appear, which places and colours the icon, registers it for updates
 * and starts its animation. While it is registered, OnUpdate follows the target, if there is one,
 * and turns the icon with the camera. SchwubbleOut plays the animation back and passes
 * DeactivateIndicator along as callback, which ends the updates and hides the canvas.
 */
using System.Collections;

namespace Kr.UI;

/// <summary>An icon that pops up at a place or over an object of the world and always faces the player.</summary>
public sealed class KrUIWorldIndicator : KrBehaviour
{
    public enum IndicatorType { Warning = 0, Coupling = 1, Info = 2, Cargo = 3 }

    /// <summary>
    /// The canvas measures 132 units at 0.01 metres each, so the icon is 1.32 metres wide at full
    /// scale.
    /// </summary>
    private const float Size = 132, MetresPerUnit = 0.01f, SecondsShown = 3;

    public Vector3 offset = Vector3.UnitY;
    public Image image = null!;
    public KrUIAnimationControl aniControl = null!;

    private SceneObject? target;
    /// <summary>
    /// The running wait before an automatic close, kept so that Appear can stop it.
    /// </summary>
    private Routine? closing;
    private bool translateIndicator, rotateIndicator;

    public static KrUIWorldIndicator Create()
    {
        SceneObject canvas = UiRect.Create("World indicator");
        canvas.KeepAcrossScenes = true;
        canvas.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(Size));
        canvas.Transform.LocalScale = new(MetresPerUnit);
        canvas.Add<Canvas>(c =>
        {
            c.Space = CanvasSpace.World;
            c.Order = (int)KrUILayer.World;
        });
        Kit kit = Kit.In(canvas).Group(new(0, 0, Size, Size));
        canvas.SetActive(false);
        return canvas.Add<KrUIWorldIndicator>(i =>
        {
            i.image = kit.Icon("x132_Icons_Warning", Size / 2, Size / 2, Size, Palette.Text);
            i.aniControl = kit.Parent.Add<KrUIAnimationControl>(c =>
            {
                // At scale zero nothing can be seen until the animation enlarges the icon.
                kit.Parent.UiRect.LocalScale = Vector3.Zero;
                c.transformAnimations = [new() { transform = kit.Parent.UiRect, animateScale = true }];
                c.duration = Motion.Menu;
            });
            i.Init();
        });
    }

    public override void Init() => aniControl.Init();

    /// <summary>Pops up over an object and follows it.</summary>
    public void SchwubbleIn(SceneObject target, bool autoClose, IndicatorType type)
    {
        this.target = target;
        translateIndicator = true;
        Appear(target.Transform.Position, autoClose, type);
    }

    public void SchwubbleIn(Vector3 position, bool autoClose, IndicatorType type)
    {
        // An earlier target stays stored, so this flag is what keeps OnUpdate from dragging the
        // icon back to it.
        translateIndicator = false;
        Appear(position, autoClose, type);
    }

    /// <summary>Begins anew, also when the last mark is still shown.</summary>
    private void Appear(Vector3 position, bool autoClose, IndicatorType type)
    {
        // Otherwise the wait of the previous mark would run on and close the new one too early.
        closing?.Stop();
        closing = null;
        // Jumps back to the start state, so the icon pops up again even if it was fully shown.
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: true);
        rotateIndicator = true;
        // Placed before it is activated, so it doesn't appear at its previous spot first.
        Transform.Position = position + offset;
        (KrSprite sprite, Color32 color) = type switch
        {
            IndicatorType.Coupling => (KrSprite.x132_Icons_Coupling, KrUIHelper.COLOR_YELLOW),
            IndicatorType.Info => (KrSprite.x132_Icons_Warning, KrUIHelper.COLOR_BLUE),
            IndicatorType.Cargo => (KrSprite.x132_Circle_Highlight, KrUIHelper.COLOR_GREEN),
            _ => (KrSprite.x132_Icons_Warning, KrUIHelper.COLOR_RED),
        };
        image.Sprite = KrUIManager.GetIcon(sprite);
        image.Color = color;
        ActivateIndicator();
        // The wait is handed over as a callback instead of being started here; without autoClose
        // the icon stays until SchwubbleOut is called.
        aniControl.StartAnimation(KrUIAnimation.State.Highlight, autoClose ? AutoSchwubbleOut : null, instant: false);
    }

    public void SchwubbleOut() => aniControl.StartAnimation(KrUIAnimation.State.Default, DeactivateIndicator, instant: false);

    public void ActivateIndicator()
    {
        Object.SetActive(true);
        RegisterForUpdate(KrUIManager.Instance);
    }

    public void DeactivateIndicator()
    {
        translateIndicator = rotateIndicator = false;
        UnregisterFromUpdate();
        Object.SetActive(false);
    }

    /// <summary>
    /// The wait calls SchwubbleOut after SecondsShown, which is 3 seconds.
    /// </summary>
    public void AutoSchwubbleOut() => closing = StartRoutine(WaitForIt());

    private IEnumerator WaitForIt()
    {
        yield return Wait.Seconds(SecondsShown);
        SchwubbleOut();
    }

    public override void OnUpdate()
    {
        // The offset is added to the target's current position each time, so it doesn't pile up.
        if (translateIndicator && target != null) Transform.Position = target.Transform.Position + offset;
        // Copying the camera's rotation keeps the icon parallel to the picture and upright in it.
        // Without a current camera it keeps its last rotation.
        if (rotateIndicator && KrCameraManager.CurrentCamera is { } camera) Transform.Rotation = camera.Transform.Rotation;
    }
}
