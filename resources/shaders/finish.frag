// From light to screen: focus, glow, the film's curve, and darker corners.
#include "frame.glsl"

in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;  // black
uniform sampler2D _Glow;  // black
uniform sampler2D _Soft;  // black
uniform sampler2D _Depth; // black

void main() {
  vec3 color = texture(_From, uv).rgb;
#if DETAILS
  float blur = blurred(texture(_Depth, uv).r, uv.x, float(textureSize(_From, 0).y));
  color = mix(color, texture(_Soft, uv).rgb, smoothstep(0.4, 1.4, blur));
#endif
  color += texture(_Glow, uv).rgb * 0.05;
  vec2 side = uv - 0.5;
  color *= 1.0 - 0.35 * dot(side, side);
  pixel = vec4(filmed(color), 1);
}
