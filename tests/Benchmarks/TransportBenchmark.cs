/*
 * Measures what a call through ClientService costs the calling process. Run starts its own
 * executable again with the argument "serve", where EchoServer listens on a free port, prints that
 * port and answers one connection. The client connects to the printed port, and Measure lets a
 * number of threads call Echo and divides the processor time and the elapsed time by the calls.
 * Best repeats that and keeps the best numbers for the results. Closing the server's input is the
 * signal that ends it.
 */
using System.Buffers;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;

namespace Benchmarks;

/// <summary>
/// The cost of a call to the backend over loopback. The server is a separate process, so only the client's work is measured.
/// </summary>
public sealed class TransportBenchmark : IBenchmark
{
    private const int Callers = 64;

    public string Name => "transport";

    public void Run(Results results)
    {
        using var server = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, "serve") { RedirectStandardOutput = true, RedirectStandardInput = true }
        )!;
        // The server prints its port only after it has begun to listen, so this wait also keeps
        // Connect from coming too early.
        var port = int.Parse(server.StandardOutput.ReadLine()!);
        var client = new ClientService();
        try
        {
            client.Connect("127.0.0.1", port);
            var echo = client.Create<EchoRemoteService>();
            // The result is dropped. The first calls also pay for JIT compilation, which would
            // otherwise raise the numbers of the first round.
            Measure(echo, Callers, 500);

            var alone = Best(echo, 1, 4000);
            results.AtMost(60, "one caller: processor time a call", alone.ProcessorTime, "µs");
            // A single caller waits for an answer before its next call, so the time for a call is
            // the inverse of the rate: 20,000 calls a second are 50 µs.
            results.Add("one caller: time until the answer", 1e6 / alone.CallsPerSecond, "µs");

            var together = Best(echo, Callers, 600);
            results.AtMost(60, $"{Callers} callers: processor time a call", together.ProcessorTime, "µs");
            results.AtLeast(20_000, $"{Callers} callers: calls a second", together.CallsPerSecond, "");
        }
        finally
        {
            client.Disconnect();
            // EchoServer.Run is blocked in ReadToEnd and returns when this pipe closes.
            server.StandardInput.Close();
            server.WaitForExit(2000);
        }
    }

    /// <summary>The best of several rounds, because other programs can only slow them down.</summary>
    private static (double ProcessorTime, double CallsPerSecond) Best(EchoRemoteService echo, int callers, int callsEach)
    {
        var rounds = Enumerable.Range(0, 8).Select(_ => Measure(echo, callers, callsEach)).ToList();
        // The two values may come from different rounds.
        return (rounds.Min(round => round.ProcessorTime), rounds.Max(round => round.CallsPerSecond));
    }

    private static (double ProcessorTime, double CallsPerSecond) Measure(EchoRemoteService echo, int callers, int callsEach)
    {
        callsEach = BriefRun.Times(callsEach);
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        var watch = Stopwatch.StartNew();
        var threads = Enumerable
            .Range(0, callers)
            .Select(_ => new Thread(() =>
            {
                for (var i = 0; i < callsEach; i++)
                    echo.Echo("How much is the fish?", default);
            }))
            .ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        var seconds = watch.Elapsed.TotalSeconds;
        // This is the time of the whole process, so work that the client does on threads other
        // than the callers' counts too.
        var work = Process.GetCurrentProcess().TotalProcessorTime - before;
        // callsEach was replaced by BriefRun.Times above, so this counts the calls that were
        // really made.
        double calls = callers * callsEach;
        return (work.TotalMicroseconds / calls, calls / seconds);
    }
}

[RpcService("EchoRemoteService")]
public interface IEchoRemoteService
{
    [Rpc("echo")]
    string Echo(string text, CancellationToken ct);
}

public sealed partial class EchoRemoteService(ClientService client) : RpcService(client), IEchoRemoteService;

/// <summary>Returns the first argument of every call, until its input ends.</summary>
internal static class EchoServer
{
    public static int Run()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Console.WriteLine(((IPEndPoint)listener.LocalEndpoint).Port);
        // A background thread does not keep the process alive once Run returns.
        new Thread(() => Serve(listener.AcceptSocket())) { IsBackground = true }.Start();
        Console.In.ReadToEnd();
        return 0;
    }

    private static void Serve(Socket socket)
    {
        socket.NoDelay = true;
        var buffer = new byte[1 << 20];
        var filled = 0;
        var answers = new ArrayBufferWriter<byte>();
        while (socket.Receive(buffer.AsSpan(filled)) is > 0 and var received)
        {
            filled += received;
            var start = 0;
            // A receive may end anywhere in a frame. If 250 bytes hold two and a half frames of
            // 100 bytes with their headers, two are answered, start becomes 200 and 50 bytes wait
            // for the next receive.
            while (
                filled - start >= Frame.HeaderSize
                && Frame.ReadHeader(buffer.AsSpan(start)) is var length
                && filled - start - Frame.HeaderSize >= length
            )
            {
                if (length > 1)
                {
                    var call = RpcRequest.Parser.ParseFrom(buffer, start + Frame.HeaderSize, length);
                    Frame.Write(
                        answers,
                        new ResponseMessage
                        {
                            RpcResponse = new RpcResponse { Id = call.Id, Return = call.Params[0] },
                        }
                    );
                }
                start += Frame.HeaderSize + length;
            }
            // The last argument is evaluated before the copy, so filled is already the number of
            // bytes left over, and just these move to the front.
            Buffer.BlockCopy(buffer, start, buffer, 0, filled -= start);
            if (answers.WrittenCount > 0)
                socket.Send(answers.WrittenSpan);
            answers.ResetWrittenCount();
        }
    }
}
