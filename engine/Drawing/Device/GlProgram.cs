/*
 * Compiles one shader text into a vertex and a fragment stage, links them and sends values to the
 * result. The constructor looks up the location of each Uniform by its name, then ties samplers to
 * texture units and the Frame block to binding point 0. The Set methods only index the stored
 * locations. They write to the program in use, so this one must be current when they are called.
 */
using Silk.NET.OpenGL;

namespace Korvanth.Engine.Drawing;

/// <summary>The values of a shader that change between draw calls.</summary>
internal enum Uniform
{
    Place,
    Skeleton,
    Sides,
    SunShare,
    Tinge,
    Skin,
    Accent,
    Gleam,
    Glow,
    LampCount,
    LampAt,
    LampColor,
    Amount,
    SkyRight,
    SkyUp,
    SkyAhead,
    Zenith,
    Horizon,
    Clouds,
    Curve,
    Canvas,
    Texel,
    /// <summary>
    /// Not a uniform: it gives the length of the location table, so it must stay last.
    /// </summary>
    Count,
}

/// <summary>A compiled shader.</summary>
internal sealed class GlProgram
{
    private readonly GL _gl;
    private readonly int[] _at = new int[(int)Uniform.Count];

    public readonly uint Id;

    /// <summary>The number of lamps in its last update.</summary>
    public int Lamps = -1;

    public GlProgram(GL gl, string name, string text, IEnumerable<string> variants)
    {
        _gl = gl;
        // GLSL wants #version before everything else. Each variant becomes a line of its own: one
        // named X adds "#define X" to both stages.
        var head = "#version 330 core\n" + string.Concat(variants.Select(v => $"#define {v}\n"));
        uint vertex = Compile(ShaderType.VertexShader, "VERTEX"),
            fragment = Compile(ShaderType.FragmentShader, "FRAGMENT");
        Id = gl.CreateProgram();
        gl.AttachShader(Id, vertex);
        gl.AttachShader(Id, fragment);
        gl.LinkProgram(Id);
        if (gl.GetProgram(Id, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"Shader {name} does not link: {gl.GetProgramInfoLog(Id)}");
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        for (int i = 0; i < _at.Length; i++)
        {
            // The names in the shader follow from the enum: SunShare is looked up as sunShare. A
            // member and its uniform must be renamed together, or the location becomes -1.
            var uniform = ((Uniform)i).ToString();
            _at[i] = gl.GetUniformLocation(Id, char.ToLowerInvariant(uniform[0]) + uniform[1..]);
        }
        // Uniform1 writes to the current program, so the samplers can only be set after this call.
        gl.UseProgram(Id);
        foreach (var (sampler, unit) in GraphicsDevice.Samplers)
            if (gl.GetUniformLocation(Id, sampler) is >= 0 and var at)
                gl.Uniform1(at, unit);
        var block = gl.GetUniformBlockIndex(Id, "Frame");
        // uint.MaxValue is OpenGL's answer for a block that the program does not have.
        if (block != uint.MaxValue)
            gl.UniformBlockBinding(Id, block, 0);

        uint Compile(ShaderType type, string part)
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, $"{head}#define {part}\n{text}");
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
                throw new InvalidOperationException($"Shader {name} ({part}) does not compile: {gl.GetShaderInfoLog(shader)}");
            return shader;
        }
    }

    public void Set(Uniform uniform, int value)
    {
        // The location is -1 if the shader lacks the uniform or the driver removed it as unused,
        // so callers may set values that a variant does not need.
        if (_at[(int)uniform] >= 0)
            _gl.Uniform1(_at[(int)uniform], value);
    }

    public void Set(Uniform uniform, float value)
    {
        if (_at[(int)uniform] >= 0)
            _gl.Uniform1(_at[(int)uniform], value);
    }

    public void Set(Uniform uniform, Vector2 value)
    {
        if (_at[(int)uniform] >= 0)
            _gl.Uniform2(_at[(int)uniform], value);
    }

    public void Set(Uniform uniform, Vector3 value)
    {
        if (_at[(int)uniform] >= 0)
            _gl.Uniform3(_at[(int)uniform], value);
    }

    public void Set(Uniform uniform, Vector4 value)
    {
        if (_at[(int)uniform] >= 0)
            _gl.Uniform4(_at[(int)uniform], value);
    }

    public unsafe void Set(Uniform uniform, ReadOnlySpan<Vector3> values)
    {
        // The count is in vectors, not floats: a span of 4 sends 12 floats to the first 4 elements
        // of the array.
        if (_at[(int)uniform] >= 0)
            fixed (Vector3* p = values)
                _gl.Uniform3(_at[(int)uniform], (uint)values.Length, (float*)p);
    }

    public unsafe void Set(Uniform uniform, ReadOnlySpan<Vector4> values)
    {
        if (_at[(int)uniform] >= 0)
            fixed (Vector4* p = values)
                _gl.Uniform4(_at[(int)uniform], (uint)values.Length, (float*)p);
    }

    public unsafe void Set(Uniform uniform, in Matrix4x4 value)
    {
        // C# matrices are stored by rows, shaders expect columns, so no transposition is needed.
        if (_at[(int)uniform] >= 0)
            fixed (Matrix4x4* p = &value)
                _gl.UniformMatrix4(_at[(int)uniform], 1, false, (float*)p);
    }
}
