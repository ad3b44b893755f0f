/*
 * Paints the sky of a light into a wide texture, which then serves both as the background and for
 * reflections. Update repaints it only when it gets a different light, and has to run before Bind
 * or Draw, which rely on the texture being there.
 */
using Korvanth.Engine.Lighting;
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>Computes the sky once as a texture.</summary>
internal sealed class SkyDome(GraphicsDevice device)
{
    private GpuTarget? _dome;
    private Light? _domeOf;

    /// <summary>For reflections in windows and water.</summary>
    public void Bind() => device.Bind(4, _dome!.Color);

    /// <summary>Must be called before anything that shows or reflects the sky.</summary>
    public void Update(Light light)
    {
        if (_domeOf != light)
            Unroll(light);
    }

    /// <summary>Draws the sky behind everything else.</summary>
    public void Draw(CameraView view, Variant grading)
    {
        var program = device.Programs.Get(ShaderFile.Sky, grading);
        device.Use(program);
        var camera = view.Camera;
        // Half the height of the view at distance 1. A field of view of 90 degrees gives 1, and an
        // aspect of 1.5 then makes the right vector 1.5 long.
        var high = MathF.Tan(camera.FieldOfView * Maths.DegToRad / 2);
        program.Set(Uniform.SkyRight, camera.Transform.Right * (high * camera.Aspect));
        program.Set(Uniform.SkyUp, camera.Transform.Up * high);
        program.Set(Uniform.SkyAhead, camera.Transform.Forward);
        device.Bind(0, _dome!.Color);
        device.Gl.Disable(EnableCap.CullFace);
        device.Cover();
        device.Gl.Enable(EnableCap.CullFace);
    }

    private void Unroll(Light light)
    {
        var width = device.IsSoftware ? 2048 : 4096;
        if (_dome == null)
        {
            // Created once, four times as wide as high, and painted over for later lights.
            _dome = new(device, width, width / 4, false);
            device.Bind(0, _dome.Color);
            // Applies to the texture bound just before. Repeating sideways lets the left and right
            // edges join.
            device.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.Repeat);
        }
        _dome.Begin();
        device.Gl.Disable(EnableCap.DepthTest);
        device.Gl.Disable(EnableCap.CullFace);
        var program = device.Programs.Get(ShaderFile.Sky, Variant.Dome);
        device.Use(program);
        program.Set(Uniform.Zenith, light.Zenith);
        program.Set(Uniform.Horizon, light.Horizon);
        program.Set(Uniform.Clouds, light.Clouds);
        program.Set(Uniform.Curve, light.SkyCurve);
        // Also replaces the dome on unit 0, which must not be read while it is drawn into.
        device.Bind(0, SurfaceTextures.Clouds);
        device.Cover();
        device.Gl.Enable(EnableCap.DepthTest);
        device.Gl.Enable(EnableCap.CullFace);
        _domeOf = light;
    }
}
