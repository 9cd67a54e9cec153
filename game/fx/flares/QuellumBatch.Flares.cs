/*
 * Works out how the listed flares look through the game camera's lens. UpdateFlares runs See to
 * test a flare and fill a Sight, then Show to turn that into size, place, angle and colour on the
 * flare's elements, which DrawMesh reads afterwards. Cull comes between, because it needs the
 * fresh isVisible; it only sets dirty, so the list of elements still matches the layout of the
 * mesh when that is drawn.
 */
namespace Kr.VisualFx;

// Where each flare is on the lens in this frame, and how bright.
public sealed partial class QuellumBatch
{
    /// <summary>What a flare's distance, direction and place in the picture make of it.</summary>
    private struct Sight
    {
        /// <summary>
        /// Distance, Angle and Screen are factors, where 1 changes nothing; Edge and Center are
        /// shares of a boost that is added, where 0 changes nothing.
        /// </summary>
        public float Distance, Angle, Edge, Center, Screen;

        /// <summary>The light's place on the plane of the flares.</summary>
        public Vector2 At;
    }

    private float cullingTimer, reshowCulledFlaresTimer;
    private bool culledFlaresNowVisiable;

    /// <summary>Tells whether any flare is to be seen.</summary>
    private bool UpdateFlares()
    {
        if (dirty) ReBuildGeometry(); // a lamp lit since the last frame must not put out all others for this one
        Camera eye = GameCamera!;
        gameCameraPosition = eye.Transform.Position;
        Vector3 forward = eye.Transform.Forward;
        Matrix4x4 toClip = eye.View * eye.Projection;
        bool isAnySeen = false;
        foreach (Quellum flare in FlaresList)
        {
            flare.isVisible = !flare.DisabledPlayMode && See(flare, forward, toClip, eye.Aspect, out Sight sight) && Show(flare, sight);
            isAnySeen |= flare.isVisible && flare.occlusion.occlusionScale > 0.01f;
        }
        Cull(Clock.UnscaledDelta);
        if (isAnySeen) DrawMesh();
        return isAnySeen;
    }

    /// <summary>False for a flare that is too far away, shines elsewhere, or is out of the picture.</summary>
    private bool See(Quellum flare, Vector3 forward, in Matrix4x4 toClip, float aspect, out Sight sight)
    {
        sight = new Sight { Distance = 1, Angle = 1 };
        if (!flare.isStatic) flare.UpdatePosition();
        Vector3 way = flare.thisPosition - gameCameraPosition;
        float depth = Vector3.Dot(way, forward);
        // The cut uses the true distance, the fade below only the depth along the view: a maximum
        // of 100 and a depth of 75 give 0.25 before the curve. OnFixedUpdate reads distOccluded to
        // spare far flares their rays.
        flare.distOccluded = flare.useMaxDistance && way.LengthSquared() > flare.GlobalMaxDistanceSquared;
        if (flare.distOccluded) return false;
        if (flare.useMaxDistance) sight.Distance = Math.Clamp(1 - depth / flare.GlobalMaxDistance, 0, 1);
        if (flare.useMaxDistance && flare.UseDistanceCurve) sight.Distance = flare.DistanceCurve.Evaluate(sight.Distance);
        if (flare.UseAngleLimit)
        {
            // 1 when flare and camera face each other straight on. With maxDot 0.5, a value of
            // 0.75 gives an Angle of 0.5.
            float towards = -Vector3.Dot(forward, flare.thisForward);
            if (towards < flare.maxDot) return false;
            sight.Angle = KrMath.InverseLerp(flare.maxDot, 1, towards);
            if (flare.UseAngleCurve) sight.Angle = flare.AngleCurve.Evaluate(sight.Angle);
        }
        Vector4 clip = Vector4.Transform(new Vector4(flare.thisPosition, 1), toClip);
        Vector2 at = new Vector2(clip.X, clip.Y) / clip.W / 2 + new Vector2(0.5f);
        float margin = flare.OffScreenFadeDist;
        // Depth is tested as well, because the division by W mirrors a point behind the camera
        // into the picture.
        bool isOnScreen = depth > 0 && at.X > -margin && at.X < 1 + margin && at.Y > -margin && at.Y < 1 + margin;
        flare.screenSpaceOccluded = !isOnScreen;
        if (!isOnScreen) return false;
        // With a margin of 0.2, a light at X 1.1 lies 0.1 beyond the edge and keeps half its
        // brightness. A margin of 0 must not be divided by.
        sight.Screen = margin > 0 ? Math.Clamp(1 - MathF.Max(Beyond(at.X), Beyond(at.Y)) / margin, 0, 1) : 1;
        sight.Center = CenterFactor(flare, at);
        sight.Edge = flare.useDynamicEdgeBoost ? flare.DynamicEdgeCurve.Evaluate(EdgeFactor(flare, at)) : 0;
        // The flare camera's plane is 2 high and 2 * aspect wide, with its middle at 0: with an
        // aspect of 2, (0.75, 0.5) becomes (1, 0).
        sight.At = new((2 * at.X - 1) * aspect, 2 * at.Y - 1);
        return true;
    }

    /// <summary>How far a coordinate lies beyond the picture's edge.</summary>
    private static float Beyond(float at) => MathF.Max(0, MathF.Abs(at - 0.5f) - 0.5f);

    private static float CenterFactor(Quellum flare, Vector2 at)
    {
        float range = flare.DynamicCenterRange, away = MathF.Max(MathF.Abs(at.X - 0.5f), MathF.Abs(at.Y - 0.5f));
        return flare.useDynamicCenterBoost && range > 0 && away < range ? 1 - away / range : 0;
    }

    /// <summary>From 0 at the inner rim of a frame round the picture to 1 at its outer rim.</summary>
    private static float EdgeFactor(Quellum flare, Vector2 at)
    {
        // The frame is 2 * range wide and centred on the picture's edge, moved inwards by the
        // bias. Range 0.1 without bias spans 0.4 to 0.6, so a light right on the edge gives 0.5;
        // past the outer rim the result is 0 again.
        float range = flare.DynamicEdgeRange, inner = 0.5f - flare.DynamicEdgeBias - range, outer = inner + 2 * range;
        float away = MathF.Max(MathF.Abs(at.X - 0.5f), MathF.Abs(at.Y - 0.5f));
        return range > 0 && away > inner && away < outer ? (away - inner) / (2 * range) : 0;
    }

    private static bool Show(Quellum flare, in Sight sight)
    {
        FlareOcclusion hidden = flare.occlusion;
        hidden.occlusionScale = KrGlide.Lerp(hidden.occlusionScale, hidden.occluded ? 0 : 1, Clock.UnscaledDelta * flare.occlusionSpeed);
        foreach (QuellumElement element in flare.Elements)
        {
            ScaleElement(flare, element, sight);
            PlaceElement(element, sight.At);
            Color tint = flare.GlobalTintColor;
            if (element.type == QuellumElement.Type.Single)
                element.ElementFinalColor = ColorOf(flare, element, element.ElementTint, tint, sight);
            else
                foreach (SubElement part in element.subElements) part.colorFinal = ColorOf(flare, element, part.color, tint, sight);
        }
        return true;
    }

    /// <summary>
    /// Boosts are added to alpha in proportion to the tint's present alpha, so they fade with the
    /// flare. Tint alpha 0.5, initialBrightness 1, own alpha 1, Edge 0.5 and an edge brightness of
    /// 0.4 give 0.5 + 0.2 * 0.5 = 0.6 before the fades.
    /// </summary>
    private static Color ColorOf(Quellum flare, QuellumElement element, Color own, Color tint, in Sight sight)
    {
        float brightness = tint.A / flare.initialBrightness, alpha = tint.A * own.A;
        float edge = element.OverrideDynamicEdgeBrightness ? element.DynamicEdgeBrightnessOverride : flare.DynamicEdgeBrightness;
        float center = element.OverrideDynamicCenterBrightness ? element.DynamicCenterBrightnessOverride : flare.DynamicCenterBrightness;
        alpha += (sight.Edge * edge + sight.Center * center) * brightness;
        if (flare.UseAngleBrightness) alpha *= sight.Angle;
        if (flare.useDistanceFade) alpha *= sight.Distance;
        return new(tint.R * own.R, tint.G * own.G, tint.B * own.B, alpha * flare.occlusion.occlusionScale * sight.Screen);
    }

    /// <summary>
    /// Edge 0.5 with a boost of 0.6 gives 1.3; a negative boost can shrink the element to 0 but not
    /// below. WriteElement turns a ScaleFinal of 0 into an empty square.
    /// </summary>
    private static void ScaleElement(Quellum flare, QuellumElement element, in Sight sight)
    {
        float edge = element.OverrideDynamicEdgeBoost ? element.DynamicEdgeBoostOverride : flare.DynamicEdgeBoost;
        float center = element.OverrideDynamicCenterBoost ? element.DynamicCenterBoostOverride : flare.DynamicCenterBoost;
        float scale = MathF.Max(0, 1 + sight.Edge * edge + sight.Center * center);
        if (flare.UseAngleScale) scale *= sight.Angle;
        if (flare.useDistanceScale) scale *= sight.Distance;
        element.ScaleFinal = element.Visible ? scale * flare.occlusion.occlusionScale : 0;
    }

    /// <summary>
    /// A light at X 0.8 puts position 0.5 at -0.4; Anamorphic.X 0.25 pulls that a quarter of the
    /// way to the light, to -0.1. Single elements are drawn at OffsetPosition, Multi ones at the
    /// offsets of their parts.
    /// </summary>
    private static void PlaceElement(QuellumElement element, Vector2 light)
    {
        element.OffsetPosition = Along(element.position) + element.OffsetPostion;
        foreach (SubElement part in element.subElements)
            part.offset = element.useRangeOffset ? Along(part.position) : new(light * -element.position, 0);
        element.FinalAngle = element.angle + (float)Clock.Now * element.rotationOverTime + (light.X + light.Y) * element.rotationSpeed;
        if (element.rotateToFlare) element.FinalAngle += MathF.Atan2(light.Y, light.X) * (180 / MathF.PI);

        Vector3 Along(float position) => new(
            float.Lerp(-position * light.X, light.X, element.Anamorphic.X),
            float.Lerp(-position * light.Y, light.Y, element.Anamorphic.Y), 0);
    }

    /// <summary>Once a second, counts for how long each flare has not been seen. Those that come back do so soon.</summary>
    private void Cull(float time)
    {
        reshowCulledFlaresTimer += time;
        cullingTimer += time;
        bool isDue = useCulling && cullingTimer > 1;
        int candidates = 0;
        foreach (Quellum flare in FlaresList)
        {
            if (flare.neverCull) continue;
            FlareOcclusion state = flare.occlusion;
            if (flare.isVisible && !state.occluded)
            {
                // The flare is still missing from the mesh, though its state is Visible from here
                // on; the flag remembers that until the rebuild.
                culledFlaresNowVisiable |= state._CullingState == CullingState.Culled;
                state._CullingState = CullingState.Visible;
            }
            else if (isDue && CountDown(state)) candidates++;
        }
        if (isDue) cullingTimer = 0;
        // Flares that return during the wait share one rebuild. After a quiet time the timer has
        // already run out, so the first need not wait.
        if (culledFlaresNowVisiable && reshowCulledFlaresTimer > reshowCulledFlaresAfter)
        {
            reshowCulledFlaresTimer = 0;
            culledFlaresNowVisiable = false;
            dirty = true;
        }
        // In frames that are not due candidates is 0, so cullFlaresAfterCount must be at least 1,
        // or each frame would ask for a rebuild.
        if (dirty || candidates < cullFlaresAfterCount) return;
        if (debugMessages) Log.Info("Culling Flares");
        dirty = true;
    }

    /// <summary>Tells whether the flare may leave the mesh.</summary>
    private bool CountDown(FlareOcclusion state)
    {
        if (state._CullingState == CullingState.Culled) return false;
        if (state._CullingState == CullingState.Visible)
        {
            state._CullingState = CullingState.CullCountDown;
            state.CullTimer = cullFlaresAfterTime;
        }
        // The pass that starts the countdown counts already: with 5 seconds and passes a little
        // over 1 second apart, the fifth gives CanCull. The flare is then counted again in later
        // passes until ReBuildGeometry makes it Culled.
        state.CullTimer -= cullingTimer;
        if (state.CullTimer < 0) state._CullingState = CullingState.CanCull;
        return state._CullingState == CullingState.CanCull;
    }
}
